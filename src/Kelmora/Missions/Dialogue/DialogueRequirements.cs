using Kelmora.WorldLogic;

namespace Kelmora.Missions;

/// <summary>When something may be said.</summary>
/// <param name="Condition">None for always.</param>
public record struct DialogueRequirements(WorldCondition? Condition)
{
    public readonly bool CheckAreMet() => Condition is null || Game.Instance?.Play?.World is { } world && Condition.GetResult(world);
}
