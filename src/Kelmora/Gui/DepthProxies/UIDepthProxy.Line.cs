namespace Kelmora.Gui;

partial class UIDepthProxy
{
    // Panels with a smaller gap than this, in pixels, also hide what is between them.
    private const float Tolerance = 0.5f;

    /// <summary>One edge of a rectangle, and how far it is covered from both ends.</summary>
    private struct Line(Vector2 axis, Vector2 tangent, Rect rect)
    {
        private readonly float _start = MathF.Min(Vector2.Dot(tangent, rect.Min), Vector2.Dot(tangent, rect.Max));
        private Marcher _left = new(Vector2.Dot(axis, rect.Min));
        private Marcher _right = new(Vector2.Dot(axis, rect.Max));

        /// <summary>The new place of the edge, measured inwards.</summary>
        public readonly float Edge => _right.AxisValue <= _left.AxisValue + Tolerance
            ? MathF.Max(_start, MathF.Min(_left.TanMax, _right.TanMax))
            : _start;

        public void Append(Rect cover)
        {
            var (tanMin, tanMax) = Span(tangent, cover);
            if (tanMin > _start + Tolerance || tanMax <= _start + Tolerance / 2)
                return;
            var (axisMin, axisMax) = Span(axis, cover);
            if (axisMin - Tolerance <= _left.AxisValue && _left.AxisValue < axisMax)
                _left = new(axisMax, MathF.Min(_left.TanMax, tanMax));
            if (axisMin < _right.AxisValue && _right.AxisValue <= axisMax + Tolerance)
                _right = new(axisMin, MathF.Min(_right.TanMax, tanMax));
        }

        private static (float Min, float Max) Span(Vector2 direction, Rect rect)
        {
            var (a, b) = (Vector2.Dot(direction, rect.Min), Vector2.Dot(direction, rect.Max));
            return (MathF.Min(a, b), MathF.Max(a, b));
        }
    }

    /// <summary>How far the covers reach along an edge, and how far the shallowest of them reaches inwards.</summary>
    private readonly record struct Marcher(float AxisValue, float TanMax = float.MaxValue);
}
