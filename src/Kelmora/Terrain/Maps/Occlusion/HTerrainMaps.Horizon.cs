namespace Kelmora.Terrain;

public static partial class HTerrainMaps
{
    /// <summary>
    /// The cells behind on a line that can still be seen. Each is kept only while a cell ahead may see it over those
    /// between, so that a line costs little more than its length.
    /// </summary>
    private readonly struct Horizon()
    {
        // Stands for what lies before the first cell of a line: the sea, far away and low.
        private static readonly Vector2 Sea = new(-100, 0);

        /// <summary>Points of the horizon: the distance along the line, and the height.</summary>
        private readonly NativeList<Vector2> _points = new(128);

        public void Begin()
        {
            _points.Clear();
            _points.Add(Sea);
        }

        /// <summary>Takes light from a cell by how steeply it looks up at the horizon, and adds the cell to the horizon.</summary>
        public void Darken(ref byte light, float distance, float height, float factor)
        {
            var points = _points.AsSpan();
            var last = points.Length - 1;
            var slope = GetSlope(points[last]);
            while (last > 0 && GetSlope(points[last - 1]) is var next && slope <= next + float.Epsilon)
            {
                slope = next;
                last--;
            }

            var loss = factor * slope / MathF.Sqrt(slope * slope + 1) * 255;
            light = (byte)Math.Clamp(light - loss + 0.5f, 0, 255);

            _points.Resize(last + 1);
            _points.Add(new Vector2(distance, height));

            float GetSlope(Vector2 point) => (point.Y - height) / MathF.Abs(distance - point.X);
        }
    }
}
