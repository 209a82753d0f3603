using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>Lets the lamps nearest to the view light what is around them, the more the darker the day is.</summary>
[FrameOrder(FrameOrders.InView)]
public sealed class LampLight : Component
{
    // As many as the shader has room for.
    private const int MostLamps = 16;

    // Between these brightnesses of the day the lamps fade.
    private const float Dark = 0.5f;
    private const float Bright = 0.95f;

    private static readonly PropertyId Lamps = "_Lamps";
    private static readonly PropertyId LampColor = "_LampColor";

    public Color Color = Color.Hex(0xFFB45A);

    private readonly Vector4[] _shown = new Vector4[MostLamps];
    private readonly float[] _distances = new float[MostLamps];

    protected override void OnAfterFrame()
    {
        var glow = 1 - Scalar.SmoothStep(0, 1, Scalar.InverseLerp(Dark, Bright, DayBrightness()));
        ShaderGlobals.SetVector(LampColor, (Color * glow).WithAlpha(glow));
        if (glow > 0 && Camera.Main is { } camera)
            Choose(camera.Transform.Position + camera.Transform.Forward * (camera.Far * 0.5f));
        ShaderGlobals.SetVectorArray(Lamps, _shown);
    }

    protected override void OnDisable() => ShaderGlobals.SetVector(LampColor, default);

    private static float DayBrightness()
    {
        var sun = Light.Sun?.Color ?? Color.Black;
        var sky = Atmosphere.Current.AmbientSky;
        return (sun.R + sun.G + sun.B + sky.R + sky.G + sky.B) / 3;
    }

    /// <summary>The nearest lamps, in order; an empty place ends the row.</summary>
    private void Choose(Vector3 focus)
    {
        var count = 0;
        Array.Clear(_shown);
        foreach (var lamp in Lamp.Lit)
        {
            var place = lamp.Transform.Position;
            var distance = Vector3.DistanceSquared(place, focus);
            var at = count;
            while (at > 0 && _distances[at - 1] > distance)
                at--;
            if (at == MostLamps)
                continue;
            if (count < MostLamps)
                count++;
            for (var i = count - 1; i > at; i--)
                (_shown[i], _distances[i]) = (_shown[i - 1], _distances[i - 1]);
            (_shown[at], _distances[at]) = (new Vector4(place, lamp.Reach), distance);
        }
    }
}
