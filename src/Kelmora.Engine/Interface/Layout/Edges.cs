namespace Kelmora.Engine.Interface;

/// <summary>Four distances from the edges of a rectangle, for borders and padding.</summary>
public readonly record struct Edges(float Left, float Right, float Top, float Bottom)
{
    public Edges(float all) : this(all, all, all, all) { }

    public float Horizontal => Left + Right;
    public float Vertical => Top + Bottom;

    internal float Along(int axis) => axis == 0 ? Horizontal : Vertical;

    /// <summary>The distance at the side where layouts start: left on axis 0, top on axis 1.</summary>
    internal float Start(int axis) => axis == 0 ? Left : Top;
}
