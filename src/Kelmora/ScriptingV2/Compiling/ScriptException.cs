namespace Kelmora.ScriptingV2;

/// <summary>A mistake in a script after which compiling it makes no sense.</summary>
public sealed class ScriptException(string message) : Exception(message);
