namespace Kelmora.Engine;

/// <summary>Sorts a component type's frame callbacks, ascending; types without it have 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(float order) : Attribute
{
    public float Order { get; } = order;
}
