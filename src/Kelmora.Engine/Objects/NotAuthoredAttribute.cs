namespace Kelmora.Engine;

/// <summary>
/// Marks a public field that belongs to the run: the copy of a component starts with what the constructor gives, that of
/// plain data with nothing.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotAuthoredAttribute : Attribute;
