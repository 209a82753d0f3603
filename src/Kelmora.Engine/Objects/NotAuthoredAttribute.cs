namespace Kelmora.Engine;

/// <summary>
/// Marks a public field that is not copied. In the copy of a component it has the value that the constructor gives it,
/// in the copy of plain data it is null or 0.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotAuthoredAttribute : Attribute;
