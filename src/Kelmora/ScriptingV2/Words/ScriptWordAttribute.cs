namespace Kelmora.ScriptingV2;

/// <summary>
/// Makes a command a word of scripts. A class inside a set of words with this line on it is all that a new word takes:
/// <code>
/// [ScriptWord("SpawnParticlesAt", typeof(Transform), typeof(ParticleSystem))]
/// public sealed class SpawnParticlesAt : ICommandInvokeOnce
/// </code>
/// </summary>
/// <param name="name">Stands before the brackets.</param>
/// <param name="arguments">What its arguments should be. Further ones are ignored, missing ones are a mistake in the script.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ScriptWordAttribute(string name, params Type[] arguments) : Attribute
{
    public string Name { get; } = name;
    public Type[] Arguments { get; } = arguments;
}
