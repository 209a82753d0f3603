namespace Kelmora.Mathematics;

partial class PolygonGradient2D
{
    /// <summary>A point on one of the outlines or between them.</summary>
    /// <param name="InterpolationX">The place along the edge: 0 at node <c>Index</c>, 1 at the next node.</param>
    /// <param name="InterpolationY">The place across the border: 0 on the inner outline, 1 on the outer.</param>
    public readonly record struct SurfacePoint(Node[]? Nodes, int Index, float InterpolationX, float InterpolationY)
    {
        [MemberNotNullWhen(true, nameof(Nodes))]
        public bool IsValid => Nodes is not null;

        public bool IsInternal => InterpolationY <= 0;

        public Vector2 GetPositionLocal()
        {
            var a = Nodes![Index];
            var b = Nodes[(Index + 1) % Nodes.Length];
            var from = a.Position + a.Delta * InterpolationY;
            var to = b.Position + b.Delta * InterpolationY;
            return from + (to - from) * Math.Clamp(InterpolationX, 0, 1);
        }
    }
}
