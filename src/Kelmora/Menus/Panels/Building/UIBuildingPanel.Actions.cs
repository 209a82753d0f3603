using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.Menus;

// Raises and sells the building.
public partial class UIBuildingPanel
{
    private const float SellShare = 0.75f;

    /// <summary>What the player gets for selling; none when the entity can't be sold.</summary>
    public ResourceSet GetSellPrice() => GetSellPrice(Component);

    /// <summary>Called by the button "Sell".</summary>
    public void SellItem() => BeginSell().Forget();

    public bool PerformLevelUp()
    {
        if (Component is not IEntityLevelable levelable)
            return false;
        if (levelable.AttemptLevelUp())
        {
            if (Play is { } play)
                play.GameActions.BaseActionCount++;
            UpdateProperties();
            return true;
        }
        Log.Error("Failed to level up item");
        PlayUI?.ShowInsufficientCost(Component, levelable.GetLevelUpCost());
        return false;
    }

    /// <summary>Called by the button with the price of the next level.</summary>
    public void LevelUp()
    {
        if (!PerformLevelUp())
            return;
        LevelUpSound.PlayOrNull();
        if (LevelUpButton is not null)
            ShowPulse(PlayUI, LevelUpButton.RectTransform, stays: false).Forget();
    }

    /// <summary>Shows a ring around a button that was clicked.</summary>
    /// <param name="stays">True when the ring stays in its place after the button has gone.</param>
    internal static async ValueTask ShowPulse(UIPlay? hud, Engine.Interface.RectTransform place, bool stays)
    {
        if (hud?.ButtonPulse is not { } reference || await reference is not { } pulse || !place.SceneObject.IsAlive())
            return;
        var ring = pulse.ShowPulse(place);
        if (stays)
            pulse.MakeConcrete(ring);
    }

    private static ResourceSet GetSellPrice(Component? component)
    {
        var item = component is EBuildingConstruction { Instance: { } building } ? building : component;
        var price = item switch
        {
            IEntitySellable sellable => sellable.GetTotalInvestment(),
            // Turrets can't be sold, because one may have come from a cheaper base.
            EBuilding and not ETurret => ((EBuilding)item).GetTotalInvestment(),
            _ => ResourceSet.None,
        };
        // A building that was free can't be sold, because the player would get nothing for it.
        return price.Amount > 0 ? ResourceSet.Scale(price, SellShare, atLeastOne: true) : ResourceSet.None;
    }

    /// <summary>
    /// Sells the building that the player was asked about, even if the panel shows another one when he answers.
    /// </summary>
    private async ValueTask BeginSell()
    {
        if (Component is not MonoEntity entity || PlayUI is not { DLG_ConfirmRef: { } reference } hud)
            return;
        if (entity is EBuildingWithSlot { CanBeEmptied: false })
        {
            hud.ShowRefusal("There is no other room for its turret. Fuse or delete it first.", entity.Transform);
            return;
        }
        if (await reference is not { } box)
            return;
        if (!await box.Begin("Sell", $"Sell this building for {GetSellPrice(entity)}?", "Sell", isLoss: true) || !entity.IsAlive()
            || Game.Instance?.Play is not { } play)
            return;
        if (entity is EBuildingWithSlot nest && !nest.Empty())
            return;
        play.GameActions.BaseActionCount++;
        if (GetSellPrice(entity) is { IsNone: false } price)
            play.Deliver(price);
        if ((entity as IEntitySlottable)?.Slottable.Slot is { } slot and IEntitySelectable)
            play.World?.Selection?.Substitute(entity, slot);
        Effects.Break(entity);
    }

    /// <summary>Starts a wave, and shows the part of the base where it is fought.</summary>
    protected void BeginWave(BaseSegment segment, int level)
    {
        segment.World?.BattleSystem?.BeginBattle(segment, level);
        if (segment.Stages is { BattleStageId: not -1 } stages)
            stages.SetCurrentStage(stages.BattleStageId);
        if (this.IsAlive() && IsActive)
            NavigateAway();
    }
}
