using Kelmora.WorldLogic;

namespace Kelmora.Missions;

/// <summary>When something may be said.</summary>
/// <param name="Condition">None for always.</param>
public record struct DialogueRequirements(WorldCondition? Condition)
{
    public readonly bool CheckAreMet() => Condition.IsMet(Game.Instance?.Play?.World);
}
