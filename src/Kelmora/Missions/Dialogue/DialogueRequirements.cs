using Kelmora.WorldLogic;

namespace Kelmora.Missions;

/// <summary>When a talk may be used.</summary>
/// <param name="Condition">Null for always.</param>
public record struct DialogueRequirements(WorldCondition? Condition)
{
    public readonly bool CheckAreMet() => Condition.IsMet(Game.Instance?.Play?.World);
}
