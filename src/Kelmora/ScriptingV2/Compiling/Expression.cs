namespace Kelmora.ScriptingV2;

/// <summary>The expression being compiled; words may shape their value to what it should yield.</summary>
/// <param name="RequiredType">Null outside expressions, and in those that take anything.</param>
public readonly record struct Expression(Type? RequiredType);
