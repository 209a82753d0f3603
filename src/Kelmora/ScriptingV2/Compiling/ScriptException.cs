namespace Kelmora.ScriptingV2;

/// <summary>An error in a script after which it can't be compiled any further.</summary>
public sealed class ScriptException(string message) : Exception(message);
