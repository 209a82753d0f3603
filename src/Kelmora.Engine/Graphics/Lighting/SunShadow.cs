namespace Kelmora.Engine.Graphics;

/// <summary>The view from the sun in which the shadow map is drawn, fitted to what a camera sees.</summary>
internal readonly struct SunShadow
{
    // Objects up to this distance outside the view, towards the sun, still cast shadows into it. In world units.
    private const float CasterRange = 120;
    private const float FadeShare = 0.15f;

    // The covered sphere grows in steps of this factor; otherwise the edges of shadows would move with every small
    // change of the view.
    private const float RadiusStep = 1.12f;

    /// <param name="lowest">The lowest height of all objects in view.</param>
    /// <param name="highest">The highest height of all objects in view.</param>
    public SunShadow(Camera camera, Light sun, int mapSize, float lowest, float highest)
    {
        // The map covers a sphere, whose size doesn't change while the camera turns. It moves by whole texels, which
        // keeps the edges of shadows still while the camera moves.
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

    /// <summary>
    /// True when everything in view is too far away for shadows, as in the map of the land seen from above.
    /// </summary>
    public bool IsEmpty => Range.W == 0;

    public Vector3 Eye { get; }
    public Vector3 Forward { get; }
    public Matrix ViewProjection { get; }

    /// <summary>The values of ShadowRange in View.glsl.</summary>
    public Vector4 Range { get; }

    /// <summary>The matrix from the world to the texture coordinates and depth of the shadow map.</summary>
    public Matrix WorldToMap => Matrix.Moved(new(0.5f)) * Matrix.Scaled(new(0.5f)) * ViewProjection;

    /// <summary>
    /// The sphere around the part of a camera's view that lies within a distance and between two heights; null when
    /// there is no such part.
    /// </summary>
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
