namespace Kelmora.WorldLogic;

public static class WorldConditionExt
{
    /// <summary>Who needs a condition and has none takes it as met. Where there is no world yet, none holds.</summary>
    public static bool IsMet(this WorldCondition? condition, World? world) => !condition.IsAlive() || world is not null && condition.GetResult(world);
}
