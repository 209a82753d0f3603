namespace Kelmora.ScriptingV2;

/// <summary>The expression that is being compiled. Commands can adapt their value to its type.</summary>
/// <param name="RequiredType">
/// The type that the expression has to return. Null outside expressions, and when any type is allowed.
/// </param>
public readonly record struct Expression(Type? RequiredType);
