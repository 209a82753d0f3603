namespace Kelmora.Engine;

/// <summary>Marks a private field, or an automatic property, whose value is copied when the object is copied.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;
