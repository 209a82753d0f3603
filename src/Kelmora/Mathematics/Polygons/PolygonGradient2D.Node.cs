namespace Kelmora.Mathematics;

partial class PolygonGradient2D
{
    /// <summary>
    /// A corner of the inner outline, and the way from there to the outer one; zero for no border at the corner.
    /// </summary>
    public record struct Node(Vector2 Position, Vector2 Delta = default)
    {
        public readonly Vector2 EndPoint => Position + Delta;
    }
}
