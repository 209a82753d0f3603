namespace Kelmora.Engine.Graphics;

/// <summary>The sun's view of what a camera sees: where its shadow map looks.</summary>
internal readonly struct SunShadow
{
    // What stands this far behind the view towards the sun still throws a shadow into it.
    private const float CasterRange = 120;
    private const float FadeShare = 0.15f;

    public SunShadow(Camera camera, Light sun, int mapSize)
    {
        // A ball around the part of the view with shadows keeps its size while the camera turns, and moving
        // by whole texels keeps edges still while it travels.
        Span<Vector3> corners = stackalloc Vector3[8];
        var most = MathF.Min(camera.Far, camera.ShadowDistance);
        for (var i = 0; i < 8; i++)
            corners[i] = camera.ViewportToWorld(new(i & 1, i >> 1 & 1, (i & 4) == 0 ? MathF.Min(camera.Near, most) : most));
        var center = Vector3.Zero;
        foreach (var corner in corners)
            center += corner / 8;
        var radius = 0f;
        foreach (var corner in corners)
            radius = MathF.Max(radius, Vector3.Distance(center, corner));
        radius = MathF.Ceiling(radius * 4) / 4;

        Forward = sun.Transform.Forward;
        var toLight = Quaternion.Inverse(Turn.Look(Forward, MathF.Abs(Forward.Y) > 0.99f ? Vector3.UnitZ : Vector3.UnitY));
        TexelSize = radius * 2 / mapSize;
        var inLight = toLight.Rotate(center);
        inLight.X = MathF.Floor(inLight.X / TexelSize) * TexelSize;
        inLight.Y = MathF.Floor(inLight.Y / TexelSize) * TexelSize;
        Eye = Quaternion.Inverse(toLight).Rotate(inLight) - Forward * (radius + CasterRange);

        var view = Matrix.Scaled(new(1, 1, -1)) * Matrix.Rotated(toLight) * Matrix.Moved(-Eye);
        ViewProjection = Matrix.Orthographic(-radius, radius, -radius, radius, 0, radius * 2 + CasterRange) * view;
        Range = new(1f / mapSize, most, 1 / MathF.Max(most * FadeShare, 0.01f), TexelSize);
    }

    public Vector3 Eye { get; }
    public Vector3 Forward { get; }
    public float TexelSize { get; }
    public Matrix ViewProjection { get; }

    /// <summary>As ShadowRange in View.glsl.</summary>
    public Vector4 Range { get; }

    /// <summary>From the world to the map's texture coordinates and depth.</summary>
    public Matrix WorldToMap => Matrix.Moved(new(0.5f)) * Matrix.Scaled(new(0.5f)) * ViewProjection;
}
