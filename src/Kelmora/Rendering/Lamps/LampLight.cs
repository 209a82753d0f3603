using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>Lets the lamps nearest to the view light their surroundings. The darker the day, the stronger their light.</summary>
[FrameOrder(FrameOrders.InView)]
public sealed class LampLight : Component
{
    // The number of lamps that the shader has room for.
    private const int MostLamps = 16;

    // The lamps fade in between these two levels of daylight.
    private const float Dark = 0.75f;
    private const float Bright = 0.95f;

    // The farthest lamps in the list have a shorter reach, so that none appears or disappears suddenly. This is the share of the
    // distance to the first lamp left out within which they fade.
    private const float Fading = 0.3f;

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
            Choose(camera);
        ShaderGlobals.SetVectorArray(Lamps, _shown);
    }

    protected override void OnDisable() => ShaderGlobals.SetVector(LampColor, default);

    private static float DayBrightness()
    {
        var sun = Light.Sun?.Color ?? Color.Black;
        var sky = Atmosphere.Current.AmbientSky;
        return (sun.R + sun.G + sun.B + sky.R + sky.G + sky.B) / 3;
    }

    /// <summary>
    /// Chooses the lamps whose light is visible, the nearest to the line of sight first. Unused places of the list are empty.
    /// </summary>
    private void Choose(Camera camera)
    {
        var (eye, sight, view) = (camera.Transform.Position, camera.Transform.Forward, new Frustum4(camera));
        var (count, next) = (0, float.MaxValue);
        Array.Clear(_shown);
        foreach (var lamp in Lamp.Lit)
        {
            var (place, reach) = (lamp.Transform.Position, lamp.ReachNow);
            if (reach <= 0 || view.GetVisibility(place) < -reach)
                continue;
            var distance = Vector3.Cross(place - eye, sight).LengthSquared();
            var at = count;
            while (at > 0 && _distances[at - 1] > distance)
                at--;
            if (count == MostLamps)
                next = MathF.Min(next, MathF.Max(distance, _distances[^1]));
            if (at == MostLamps)
                continue;
            count = Math.Min(count + 1, MostLamps);
            for (var i = count - 1; i > at; i--)
                (_shown[i], _distances[i]) = (_shown[i - 1], _distances[i - 1]);
            (_shown[at], _distances[at]) = (new Vector4(place, reach), distance);
        }
        // The last lamps fade, so that the player doesn't notice when one replaces another.
        for (var i = 0; i < count; i++)
            _shown[i].W *= Scalar.Clamp01((next - _distances[i]) / (next * Fading));
    }
}
