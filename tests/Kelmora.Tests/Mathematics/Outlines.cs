namespace Kelmora.Tests.Mathematics;

/// <summary>Measures outlines in the plainest way, as a reference for the quick ones.</summary>
internal static class Outlines
{
    public static float DistanceSquared(IReadOnlyList<Vector2> outline, Vector2 point)
    {
        var nearest = float.MaxValue;
        for (var i = 0; i < outline.Count; i++)
        {
            Vector2 from = outline[i], along = outline[(i + 1) % outline.Count] - from;
            var t = along == default ? 0 : Math.Clamp(Vector2.Dot(point - from, along) / along.LengthSquared(), 0, 1);
            nearest = Math.Min(nearest, Vector2.DistanceSquared(point, from + along * t));
        }

        return nearest;
    }
}
