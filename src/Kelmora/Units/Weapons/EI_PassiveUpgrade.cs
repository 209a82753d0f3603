using Kelmora.WorldLogic;

namespace Kelmora.Units;

/// <summary>Bought equipment that works by itself for the soldier who has it.</summary>
public class EI_PassiveUpgrade : EquipableItem
{
    public PassiveUpgrade? UpgradeTemplate;

    /// <summary>The condition under which the player can get it; null for always.</summary>
    public WorldCondition? IsAvailable;

    private readonly Dictionary<ESoldier, PassiveUpgrade> _bindings = new(ReferenceEqualityComparer.Instance);

    public virtual bool GetIsAvailable(World world) => IsAvailable.IsMet(world);

    /// <summary>Sets the level of the upgrade for a soldier; 0 or less takes it away.</summary>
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

    /// <summary>Drops the instances when the run of the game ends.</summary>
    protected override void OnUnload() => _bindings.Clear();
}
