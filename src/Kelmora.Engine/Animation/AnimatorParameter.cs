namespace Kelmora.Engine.Animation;

/// <summary>A value that decides which states an animator shows.</summary>
/// <param name="NameHash">The same in every run, and never 0.</param>
public readonly record struct AnimatorParameter(string Name, int NameHash);
