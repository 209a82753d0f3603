using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Content.Places;

/// <summary>
/// Makes lamps glow strongly in the dark, and only a little by day, when white paint would seem to glow as well.
/// </summary>
internal sealed class LampGlow : Component
{
    private const float InTheLight = 0.06f, InTheDark = 0.6f;

    // How green, and so how bright, the light of the sky is at night and at dusk.
    private const float Night = 0.4f, Dusk = 0.5f;

    public Light? Sky;

    public static FastBloomSettings Settings { get; } = new() { Threshold = 0.94f, Intensity = InTheLight };

    protected override void OnDisable() => Settings.Intensity = InTheLight;

    protected override void OnAfterFrame()
    {
        if (Sky is { } sky)
            Settings.Intensity = float.Lerp(InTheDark, InTheLight, Scalar.SmoothStep(0, 1, (sky.Color.G - Night) / (Dusk - Night)));
    }
}
