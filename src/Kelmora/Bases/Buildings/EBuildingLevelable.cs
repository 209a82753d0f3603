using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A building with levels, each of which grants something. Levels are paid for, and saved.</summary>
/// <typeparam name="T">What a level grants.</typeparam>
public abstract class EBuildingLevelable<T> : EBuilding, IEntityLevelable, IEntitySellable, ISerializable
{
    public BuildingHelperLevelable<T> Levelable = new();

    public int Level => Levelable.Level;

    /// <summary>True when the panel shows the next level as well: the building is finished and not at its last level.</summary>
    protected bool HasNextLevel => !IsBeingBuilt && !Levelable.IsMaxLevel;

    /// <summary>The price of the next level; none at the last level.</summary>
    public virtual ResourceSet GetLevelUpCost() => ModifyUpgradeCost(Levelable.GetUpgradeCost());

    /// <summary>
    /// Pays for the next level and raises the building to it. False when there is no next level or not enough money.
    /// </summary>
    public virtual bool AttemptLevelUp() =>
        !Levelable.IsMaxLevel && Play is { } play && play.Consume(GetLevelUpCost()) && ForceLevelUp();

    public bool ForceLevelUp()
    {
        SetLevel(Level + 1);
        return true;
    }

    public void RegisterLevelListener(IOnEntityLevel callback, bool enable, bool prewarm) =>
        Levelable.RegisterLevelListener(IsRegistered ? this : null, callback, enable, prewarm);

    public override ResourceSet GetTotalInvestment() => base.GetTotalInvestment() + ModifyUpgradeCost(Levelable.GetTotalInvestment());

    public override void RegisterSelf(bool enable)
    {
        if (!enable)
            Levelable.NotifyInitialise(this, false);
        base.RegisterSelf(enable);
        if (enable)
            Levelable.NotifyInitialise(this, true);
    }

    /// <summary>Saves the level. Older saves have none for most kinds of buildings.</summary>
    public virtual void Serialize(JBScope scope)
    {
        if (!scope.CanReadOrWrite())
            return;
        var level = Level;
        if (scope.SerializeVariant(ref level))
            SetLevel(Math.Clamp(level, 0, Math.Max(1, Levelable.Levels.Count)));
    }

    /// <summary>Sets the level. Kinds whose level takes effect elsewhere override this to update that.</summary>
    protected virtual void SetLevel(int level) => Levelable.SetLevel(IsRegistered ? this : null, level);
}
