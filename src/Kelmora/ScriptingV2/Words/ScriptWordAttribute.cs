namespace Kelmora.ScriptingV2;

/// <summary>
/// Makes a command available to scripts. A new command only needs a class with this attribute, inside a set of commands:
/// <code>
/// [ScriptWord("SpawnParticlesAt", typeof(Transform), typeof(ParticleSystem))]
/// public sealed class SpawnParticlesAt : ICommandInvokeOnce
/// </code>
/// </summary>
/// <param name="name">The name of the command in scripts, which stands before the brackets.</param>
/// <param name="arguments">
/// The types of the arguments. Additional arguments are ignored, and missing ones are an error in the script.
/// </param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ScriptWordAttribute(string name, params Type[] arguments) : Attribute
{
    public string Name { get; } = name;
    public Type[] Arguments { get; } = arguments;
}
