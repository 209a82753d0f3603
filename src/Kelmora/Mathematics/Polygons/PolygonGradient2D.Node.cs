namespace Kelmora.Mathematics;

partial class PolygonGradient2D
{
    /// <summary>A corner of both outlines; without a delta it is a sharp corner with no band.</summary>
    public record struct Node(Vector2 Position, Vector2 Delta = default)
    {
        public readonly Vector2 EndPoint => Position + Delta;
    }
}
