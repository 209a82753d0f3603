namespace Kelmora.Engine;

/// <summary>Marks a private field, or an automatic property, that a copy of the object takes over.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>Marks a public field that belongs to the run: copies start with what the constructor gives.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotAuthoredAttribute : Attribute;

/// <summary>Sorts a component type's frame callbacks, ascending; types without it have 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(float order) : Attribute
{
    public float Order { get; } = order;
}
