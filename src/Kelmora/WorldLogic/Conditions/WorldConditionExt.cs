namespace Kelmora.WorldLogic;

public static class WorldConditionExt
{
    /// <summary>True when the condition is met, or when it is null. Without a world, no condition is met.</summary>
    public static bool IsMet(this WorldCondition? condition, World? world) => !condition.IsAlive() || world is not null && condition.GetResult(world);
}
