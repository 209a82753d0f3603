using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

/// <summary>Talks that belong together, in their order.</summary>
public record struct DialogueSet(RoutineReference[]? Dialogue, DialogueRequirements Requirements = default);
