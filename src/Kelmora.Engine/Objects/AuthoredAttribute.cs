namespace Kelmora.Engine;

/// <summary>Marks a private field, or an automatic property, that a copy of the object takes over.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;
