using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>The level of a building: what each level grants, and what the next one costs.</summary>
/// <typeparam name="T">What a level grants.</typeparam>
public struct BuildingHelperLevelable<T>()
{
    /// <summary>What level 0 grants.</summary>
    public T BaseState = default!;

    /// <summary>The levels above 0: the first entry is level 1.</summary>
    public List<LevelConfiguration> Levels = [];

    public EntityHelperLevel Levelable;

    public record struct LevelConfiguration(ResourceSet UpgradeCost, T State);

    public readonly int Level => Levelable.Level;
    public readonly bool IsMaxLevel => Level >= Levels.Count;

    public readonly T GetState() => GetState(Level);

    /// <summary>What a level grants. A level beyond the last one grants the same as the last.</summary>
    public readonly T GetState(int level)
    {
        var index = Math.Min(level, Levels.Count) - 1;
        return index < 0 ? BaseState : Levels[index].State;
    }

    /// <summary>The price of the next level; none at the last level.</summary>
    public readonly ResourceSet GetUpgradeCost() => Level < Levels.Count ? Levels[Math.Max(0, Level)].UpgradeCost : ResourceSet.None;

    /// <summary>The price of all levels up to the present one.</summary>
    public readonly ResourceSet GetTotalInvestment()
    {
        var sum = ResourceSet.None;
        for (var i = 0; i < Math.Min(Level, Levels.Count); i++)
            sum += Levels[i].UpgradeCost;
        return sum;
    }

    public void RegisterLevelListener(IEntityLevelable? owner, IOnEntityLevel callback, bool enable, bool prewarm) =>
        Levelable.RegisterLevelListener(owner, callback, enable, prewarm);

    public readonly void NotifyInitialise(IEntityLevelable? owner, bool enable) => Levelable.NotifyInitialise(owner, enable);
    public void SetLevel(IEntityLevelable? owner, int level) => Levelable.SetLevel(owner, level);
    public bool Serialize(IEntityLevelable? owner, JBScope scope) => Levelable.Serialize(owner, scope);
}
