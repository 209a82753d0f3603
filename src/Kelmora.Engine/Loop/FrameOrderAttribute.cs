namespace Kelmora.Engine;

/// <summary>
/// Sets the place of a component class among all frame callbacks: lower numbers come first, and classes without this
/// attribute have 0.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(float order) : Attribute
{
    public float Order { get; } = order;
}
