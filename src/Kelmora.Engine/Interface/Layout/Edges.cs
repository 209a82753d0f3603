namespace Kelmora.Engine.Interface;

/// <summary>Four distances from the edges of a rectangle.</summary>
public readonly record struct Edges(float Left, float Right, float Top, float Bottom)
{
    public Edges(float all) : this(all, all, all, all) { }

    public float Horizontal => Left + Right;
    public float Vertical => Top + Bottom;

    internal float Along(int axis) => axis == 0 ? Horizontal : Vertical;

    /// <summary>At the side where a layout starts: left, or top.</summary>
    internal float Start(int axis) => axis == 0 ? Left : Top;
}
