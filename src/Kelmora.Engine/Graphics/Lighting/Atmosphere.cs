namespace Kelmora.Engine.Graphics;

/// <summary>
/// The sun, the light that comes from everywhere, the sky, and the haze that far things fade into. The world has one;
/// a camera that shows something by itself may bring its own.
/// </summary>
public sealed class Atmosphere
{
    /// <summary>What is shown now. A new run of the game begins with a new one.</summary>
    public static Atmosphere Current { get; set; } = new();

    /// <summary>The light far away. Until one is named, it is the live light that came last.</summary>
    public Light? Sun;

    /// <summary>Ambient light on what faces up, sideways and down.</summary>
    public Color AmbientSky = Color.Hex(0x6B7F95);
    public Color AmbientEquator = Color.Hex(0x596270);
    public Color AmbientGround = Color.Hex(0x47433C);

    /// <summary>The sky overhead and at the horizon; unset, it follows the ambient light and the sun through the day.</summary>
    public Color? SkyTop;
    public Color? SkyHorizon;

    /// <summary>How much of a thing the haze has taken at this distance is half of <see cref="HazeMost"/>; 0 is without haze.</summary>
    public float HazeDistance = 150;
    public float HazeMost = 0.85f;

    internal Light? FindSun() => Sun is { IsLive: true } ? Sun : Light.Latest;

    internal Color TopUnder(Color sun) => SkyTop ?? AmbientSky * new Color(0.84f, 1.08f, 1.22f) + sun * 0.02f;

    // The mist of a moonlit night does not shine brighter than the land.
    internal Color HorizonUnder(Color sun) =>
        SkyHorizon ?? (AmbientEquator * new Color(1.2f, 1.32f, 1.5f) + sun * 0.28f) * MathF.Min(1, MathF.Max(sun.R, sun.B) * 1.15f);
}
