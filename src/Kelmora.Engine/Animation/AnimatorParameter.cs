namespace Kelmora.Engine.Animation;

/// <summary>A value that an animator's states depend on.</summary>
/// <param name="NameHash">Stable and not 0.</param>
public readonly record struct AnimatorParameter(string Name, int NameHash);
