namespace Kelmora.Rendering;

/// <summary>The settings for the glow of bright lights.</summary>
public sealed class FastBloomSettings
{
    /// <summary>The strength of the glow; 0 for no glow.</summary>
    public float Intensity = 1;

    /// <summary>The brightness from which on a colour glows, where 1 is white.</summary>
    public float Threshold = 0.9f;

    /// <summary>0 for no glow. Other values make no difference, because the width of the glow is fixed.</summary>
    public float Radius = 1;

    public bool IsOn => Intensity > 0 && Radius > 0;
}
