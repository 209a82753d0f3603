namespace Kelmora.Engine.Graphics;

/// <summary>The sun's view of what a camera sees: where its shadow map looks.</summary>
internal readonly struct SunShadow
{
    // What stands this far behind the view towards the sun still throws a shadow into it.
    private const float CasterRange = 120;
    private const float FadeShare = 0.15f;

    // The ball grows in steps, or edges would swim with every small change of the view.
    private const float RadiusStep = 1.12f;

    /// <param name="lowest">Nothing in view lies below.</param>
    /// <param name="highest">Nothing in view reaches above.</param>
    public SunShadow(Camera camera, Light sun, int mapSize, float lowest, float highest)
    {
        // A ball keeps its size while the camera turns, and moving by whole texels keeps edges still while it travels.
        var most = MathF.Min(camera.Far, camera.ShadowDistance);
        if (BallAround(camera, most, lowest, highest) is not var (center, radius))
        {
            this = default;
            return;
        }
        radius = MathF.Pow(RadiusStep, MathF.Ceiling(MathF.Log(MathF.Max(radius, 1), RadiusStep)));

        Forward = sun.Transform.Forward;
        var toLight = Quaternion.Inverse(Turn.Look(Forward, MathF.Abs(Forward.Y) > 0.99f ? Vector3.UnitZ : Vector3.UnitY));
        var texel = radius * 2 / mapSize;
        var inLight = toLight.Rotate(center);
        inLight.X = MathF.Floor(inLight.X / texel) * texel;
        inLight.Y = MathF.Floor(inLight.Y / texel) * texel;
        Eye = Quaternion.Inverse(toLight).Rotate(inLight) - Forward * (radius + CasterRange);

        var view = Matrix.Scaled(new(1, 1, -1)) * Matrix.Rotated(toLight) * Matrix.Moved(-Eye);
        ViewProjection = Matrix.Orthographic(-radius, radius, -radius, radius, 0, radius * 2 + CasterRange) * view;
        Range = new(1f / mapSize, most, 1 / MathF.Max(most * FadeShare, 0.01f), texel);
    }

    /// <summary>All that is seen is too far away: the map of the land looks on from above.</summary>
    public bool IsEmpty => Range.W == 0;

    public Vector3 Eye { get; }
    public Vector3 Forward { get; }
    public Matrix ViewProjection { get; }

    /// <summary>As ShadowRange in View.glsl.</summary>
    public Vector4 Range { get; }

    /// <summary>From the world to the map's texture coordinates and depth.</summary>
    public Matrix WorldToMap => Matrix.Moved(new(0.5f)) * Matrix.Scaled(new(0.5f)) * ViewProjection;

    /// <summary>The part of the view up to a distance and between two heights: what lies there can be in shadow.</summary>
    private static (Vector3 Center, float Radius)? BallAround(Camera camera, float most, float lowest, float highest)
    {
        Span<Vector3> corners = stackalloc Vector3[8];
        for (var i = 0; i < 8; i++)
            corners[i] = camera.ViewportToWorld(new(i & 1, i >> 1 & 1, (i & 4) == 0 ? MathF.Min(camera.Near, most) : most));

        Span<Vector3> points = stackalloc Vector3[24];
        var count = 0;
        for (var from = 0; from < 8; from++)
            for (var axis = 1; axis < 8; axis <<= 1)
                if ((from & axis) == 0 && Clip(corners[from], corners[from | axis], lowest, highest) is var (start, end))
                {
                    points[count++] = start;
                    points[count++] = end;
                }
        if (count == 0)
            return null;

        Vector3 min = points[0], max = points[0];
        foreach (var point in points[..count])
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        var (center, radius) = ((min + max) / 2, 0f);
        foreach (var point in points[..count])
            radius = MathF.Max(radius, Vector3.Distance(center, point));
        return (center, radius);
    }

    private static (Vector3 Start, Vector3 End)? Clip(Vector3 a, Vector3 b, float lowest, float highest)
    {
        if (a.Y > b.Y)
            (a, b) = (b, a);
        if (b.Y < lowest || a.Y > highest)
            return null;
        var way = (b - a) / MathF.Max(b.Y - a.Y, 1e-6f);
        return (a.Y < lowest ? a + way * (lowest - a.Y) : a, b.Y > highest ? b - way * (b.Y - highest) : b);
    }
}
