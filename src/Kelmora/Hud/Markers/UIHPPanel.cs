using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>The name, level and health of an entity. For the hero, a click opens the panel of his skills.</summary>
public sealed class UIHPPanel : UIPlayComponent
{
    private const float DangerShare = 0.35f;
    private const float PulseSpeed = 6;

    /// <summary>The texts "Name", "Level", "HP" and "HPMax".</summary>
    public DynamicText DynamicText = new();

    public Slider? HPSlider;
    public Image? Icon;

    /// <summary>The object with the level, which is shown for entities with a level.</summary>
    public SceneObject? LevelContainer;

    /// <summary>The bar with the hero's experience, which is hidden for other entities.</summary>
    public SceneObject? Experience;

    /// <summary>Glows while the health is low, because a panel may cover the fight itself.</summary>
    public Graphic? Danger;

    private (int Level, int Points, int Most) _shown = (-1, -1, -1);

    public MonoEntity? Entity { get; private set; }

    public void Begin(MonoEntity? entity)
    {
        Entity = entity;
        if (entity is null)
        {
            CancelDialog();
            return;
        }
        if (Icon is not null)
        {
            var type = (entity as IEntityTyped)?.Type;
            Icon.Sprite = type?.IconFlat ?? type?.Icon;
            Icon.Enabled = Icon.Sprite is not null;
        }
        DynamicText.SetDynamic("Name", entity.Name);
        DynamicText.Push();
        SceneObject.Active = true;
    }

    public void CancelDialog() => SceneObject.Active = false;

    public void TogglePlayerMenu() => ToggleSkills().Forget();

    protected override void OnAfterFrame()
    {
        Experience?.Active = !Entity.IsAlive() || Entity is ESoldier;
        var now = Entity.IsAlive() ? Read(Entity) : ReadSquad();
        // The points of a building site are low because it is new, so they don't mean danger.
        var isInDanger = Entity is not EBuildingConstruction && now.Points > 0 && now.Points <= DangerShare * now.Most;
        if (Danger is not null && (isInDanger || Danger.Color.A > 0))
            Danger.Color = Danger.Color.WithAlpha(isInDanger ? 0.65f + 0.35f * MathF.Sin(PulseSpeed * (float)Clock.UnscaledNow) : 0);
        if (now == _shown)
            return;
        _shown = now;
        var (level, points, most) = now;
        if (level >= 0)
            DynamicText.SetDynamic("Level", level, NumberFormat.Clicker);
        if (LevelContainer is not null)
            LevelContainer.Active = level > 0;
        HPSlider?.SetWithoutEvent((float)points / Math.Max(most, 1));
        DynamicText.SetDynamic("HP", points, NumberFormat.Clicker);
        DynamicText.SetDynamic("HPMax", most, NumberFormat.Clicker);
        DynamicText.Push();
    }

    private static (int Level, int Points, int Most) Read(MonoEntity entity)
    {
        // The level of a turret counts on through all kinds, as on its panel. A lamp that is not lit has none.
        var level = entity is ETurret { SelfLevel: >= 0 } turret ? turret.GlobalLevel + 1 : entity is IEntityLevel levelled ? levelled.Level + 1 : -1;
        return entity is IEntityHitPoints body ? (level, body.HitPoints, body.MaxHitPoints) : (level, 0, 0);
    }

    /// <summary>The highest level in the squad, and the hit points of the soldier who has lost the largest share.</summary>
    private (int Level, int Points, int Most) ReadSquad()
    {
        var result = (Level: -1, Points: 0, Most: 0);
        foreach (var soldier in (PlayUI?.ActiveSquad ?? Play?.Squad)?.Soldiers ?? [])
        {
            result.Level = Math.Max(result.Level, soldier.Level + 1);
            // Compares the shares of hit points without a division.
            if (soldier.MaxHitPoints >= 1 && (result.Most == 0 || (long)soldier.HitPoints * result.Most < (long)result.Points * soldier.MaxHitPoints))
            {
                result.Points = soldier.HitPoints;
                result.Most = soldier.MaxHitPoints;
            }
        }
        return result;
    }

    private async ValueTask ToggleSkills()
    {
        if (PlayUI?.CommandUI is not { } reference || await reference is not { } host)
            return;
        // Only the hero and the squad have skills. For another entity, a click just closes its panel.
        var (hero, isOpen) = (Entity.IsAlive() ? Entity : (Component?)World?.Squad, ReferenceEquals(host.ActiveDialog, host.PlayerSkillPoints));
        host.CloseCommandPanel();
        if (!isOpen && hero is ESoldier or Squad)
            host.SetActiveDialog(host.PlayerSkillPoints, hero);
    }
}
