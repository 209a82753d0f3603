namespace Kelmora.Engine.Animation;

/// <summary>Where a layer of an animator is.</summary>
/// <param name="NameHash">Stable; 0 for no state.</param>
/// <param name="NormalizedTime">1 at the end of the first round.</param>
public readonly record struct AnimatorState(string Name, int NameHash, string Tag, float NormalizedTime);
