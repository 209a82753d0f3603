namespace Kelmora.Engine.Animation;

/// <summary>The state that a layer of an animator is in, and how far it has been played.</summary>
/// <param name="NameHash">The same in every run; 0 for no state.</param>
/// <param name="NormalizedTime">Rounds played: 1 at the end of the first round.</param>
public readonly record struct AnimatorState(string Name, int NameHash, string Tag, float NormalizedTime);
