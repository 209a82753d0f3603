namespace Kelmora.Rendering;

/// <summary>How much lights glow.</summary>
public sealed class FastBloomSettings
{
    /// <summary>0 is without.</summary>
    public float Intensity = 1;

    /// <summary>What is darker does not glow; 1 is white.</summary>
    public float Threshold = 0.9f;

    /// <summary>0 is without; else the glow is as wide as it is.</summary>
    public float Radius = 1;

    public bool IsOn => Intensity > 0 && Radius > 0;
}
