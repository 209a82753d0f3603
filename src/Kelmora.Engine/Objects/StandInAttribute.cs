namespace Kelmora.Engine;

/// <summary>Marks a type that only holds the place of one still to be written.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Interface)]
public sealed class StandInAttribute : Attribute;
