namespace Kelmora.Engine.Graphics;

/// <summary>
/// The light of a scene: the sun, the ambient light, the sky, and the haze that hides far objects. The world has one; a
/// camera can have its own.
/// </summary>
public sealed class Atmosphere
{
    /// <summary>The light of the world. Each run of the game begins with a new one.</summary>
    public static Atmosphere Current { get; set; } = new();

    /// <summary>The sun or moon. While this is null, the light that became live last is used.</summary>
    public Light? Sun;

    /// <summary>The ambient light on surfaces that face up, sideways and down.</summary>
    public Color AmbientSky = Color.Hex(0x6B7F95);
    public Color AmbientEquator = Color.Hex(0x596270);
    public Color AmbientGround = Color.Hex(0x47433C);

    /// <summary>
    /// The colour of the sky overhead and at the horizon. While these are null, they follow the ambient light and the
    /// sun.
    /// </summary>
    public Color? SkyTop;
    public Color? SkyHorizon;

    /// <summary>The distance at which the haze has reached half of <see cref="HazeMost"/>; 0 for no haze.</summary>
    public float HazeDistance = 150;
    public float HazeMost = 0.85f;

    internal Light? FindSun() => Sun is { IsLive: true } ? Sun : Light.Latest;

    internal Color TopUnder(Color sun) => SkyTop ?? AmbientSky * new Color(0.84f, 1.08f, 1.22f) + sun * 0.02f;

    // Dims the horizon by night, so that mist in moonlight isn't brighter than the land. Between moon and sun only the sky's own light is left.
    internal Color HorizonUnder(Color sun) =>
        SkyHorizon ?? (AmbientEquator * new Color(1.2f, 1.32f, 1.5f) + sun * 0.28f) * MathF.Min(1, MathF.Max(AmbientSky.B * 1.5f, MathF.Max(sun.R, sun.B) * 1.15f));
}
