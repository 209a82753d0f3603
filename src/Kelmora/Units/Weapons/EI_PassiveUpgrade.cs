using Kelmora.WorldLogic;

namespace Kelmora.Units;

/// <summary>Something that works by itself for the soldier who has it.</summary>
public class EI_PassiveUpgrade : EquipableItem
{
    public PassiveUpgrade? UpgradeTemplate;

    /// <summary>Whether it can be had at all; none for always.</summary>
    public WorldCondition? IsAvailable;

    private readonly Dictionary<ESoldier, PassiveUpgrade> _bindings = new(ReferenceEqualityComparer.Instance);

    public virtual bool GetIsAvailable(World world) => IsAvailable.IsMet(world);

    /// <summary>0 or less takes it away.</summary>
    public virtual void SetLevelOnSoldier(ESoldier soldier, int level)
    {
        _bindings.TryGetValue(soldier, out var upgrade);
        if (level <= 0)
        {
            if (upgrade is null)
            {
                Log.Error($"Instance does not exist for soldier {soldier}");
                return;
            }
            _bindings.Remove(soldier);
            upgrade.RegisterBindTo(soldier, false);
            upgrade.SceneObject.Destroy();
            return;
        }
        if (!upgrade.IsAlive())
        {
            if (!UpgradeTemplate.IsAlive() || soldier.World is not { } world)
                return;
            upgrade = Template.Instantiate(UpgradeTemplate, world.SceneObject);
            upgrade.RegisterBindTo(soldier, true);
            _bindings[soldier] = upgrade;
        }
        upgrade.SetLevel(level);
    }

    /// <summary>The instances end with the run.</summary>
    protected override void OnUnload() => _bindings.Clear();
}
