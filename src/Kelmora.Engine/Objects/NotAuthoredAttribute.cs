namespace Kelmora.Engine;

/// <summary>Marks a public field that belongs to the run: copies start with what the constructor gives.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotAuthoredAttribute : Attribute;
