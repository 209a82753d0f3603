using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>The level of a building: what each one grants, and what the next one costs.</summary>
/// <typeparam name="T">What a level grants.</typeparam>
public struct BuildingHelperLevelable<T>()
{
    /// <summary>Granted at level 0.</summary>
    public T BaseState = default!;

    /// <summary>The first entry is level 1.</summary>
    public List<LevelConfiguration> Levels = [];

    public EntityHelperLevel Levelable;

    public record struct LevelConfiguration(ResourceSet UpgradeCost, T State);

    public readonly int Level => Levelable.Level;
    public readonly bool IsMaxLevel => Level >= Levels.Count;

    public readonly T GetState() => GetState(Level);

    /// <summary>Levels beyond the last one are worth as much as that.</summary>
    public readonly T GetState(int level)
    {
        var index = Math.Min(level, Levels.Count) - 1;
        return index < 0 ? BaseState : Levels[index].State;
    }

    /// <summary>None at the last level.</summary>
    public readonly ResourceSet GetUpgradeCost() => Level < Levels.Count ? Levels[Math.Max(0, Level)].UpgradeCost : ResourceSet.None;

    /// <summary>What was paid to come to the present level.</summary>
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
