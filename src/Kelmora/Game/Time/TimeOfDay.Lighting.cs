/*
 * Turns the time of day into the colour, strength and direction of one light, plus three ambient
 * colours for the atmosphere and the shaders. UpdateLighting blends the two samples around the
 * current time, lets the brighter of sun and moon drive the light, then lays the overrides over
 * the result in list order. Only after that does it write to the scene, so the light and the
 * ambient colours come from the same blend.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora;

public sealed partial class TimeOfDay
{
    // The speed of the moon across the sky, as a fraction of the sun's.
    private const float MoonSpeed = 0.3f;

    // Smaller turns of the light are skipped, because each turn needs new shadows.
    private const float SameRotation = 0.99999994f;

    private static readonly PropertyId AmbientBase = "ambientBase";
    private static readonly PropertyId AmbientSkyAdd = "ambientSkyAdd";
    private static readonly PropertyId AmbientGroundAdd = "ambientGroundAdd";

    /// <summary>The light that serves as both sun and moon.</summary>
    public Light? Light;

    private bool _hasToldOfNoSamples;

    private void UpdateLighting()
    {
        if (Captures.Length == 0)
        {
            if (!_hasToldOfNoSamples)
                Log.Error("The time of day has no light samples; the light stays as it is.", this);
            _hasToldOfNoSamples = true;
            return;
        }
        // The index is fractional: 2.25 blends samples 2 and 3 with a weight of 0.25, and a whole
        // index uses one sample twice.
        var index = GetSampleIndex(Time);
        ref readonly var a = ref SampleAt((int)MathF.Floor(index));
        ref readonly var b = ref SampleAt((int)MathF.Ceiling(index));
        var between = index - MathF.Floor(index);
        var colour = Force(Brightness(a.MoonColour + a.SunColour), Brightness(b.MoonColour + b.SunColour), between, LightForceOnPower);
        var shade = Force(a.ShadowIntensity, b.ShadowIntensity, between, ShadowForceOnPower);

        var sun = Color.Lerp(a.SunColour, b.SunColour, colour);
        var moon = Color.Lerp(a.MoonColour, b.MoonColour, colour);
        var sky = Color.Lerp(a.AmbientSkyColour, b.AmbientSkyColour, colour);
        var equator = Color.Lerp(a.AmbientColour, b.AmbientColour, colour);
        var ground = Color.Lerp(a.AmbientGroundColour, b.AmbientGroundColour, colour);
        var shadow = Scalar.Lerp(a.ShadowIntensity, b.ShadowIntensity, shade);
        // This compares the sample colours before their intensities are applied, so changing
        // SunIntensity or MoonIntensity doesn't move the moment of the switch. A tie goes to the
        // sun.
        var sunLeads = Brightness(sun) >= Brightness(moon);
        var light = sunLeads ? sun * SunIntensity : moon * MoonIntensity;
        // The moon's time is wrapped to lie around midnight, so its slower path runs through
        // midnight without a jump. At time 0 the path equals Noon, which Turn subtracts again.
        var path = sunLeads ? -Time : Noon - MoonSpeed * (Time - FullDay * MathF.Round(Time / FullDay));
        var angle = Scalar.Lerp(a.AngleModification, b.AngleModification, between) + path;

        for (var i = FirstVisibleOverride(); i < _overrides.Count; i++)
        {
            // This is a copy of a struct, so the changes below don't reach the stored snapshot.
            var over = _overrides[i].Capture.Capture;
            if (_overrides[i].Capture.IsTint)
            {
                // Soften must come before the products, while the colours are still factors around
                // white. Each product uses the result of the earlier overrides.
                Soften(ref over, sunLeads ? Brightness(sun) : 0);
                over.SunColour *= light;
                over.AmbientSkyColour *= sky;
                over.AmbientColour *= equator;
                over.AmbientGroundColour *= ground;
                over.ShadowIntensity *= shadow;
            }
            var weight = Easing.PowerInOut(0, 1, 2, MathF.Abs(_overrides[i].Intensity));
            light = Color.Lerp(light, over.SunColour, weight);
            sky = Color.Lerp(sky, over.AmbientSkyColour, weight);
            equator = Color.Lerp(equator, over.AmbientColour, weight);
            ground = Color.Lerp(ground, over.AmbientGroundColour, weight);
            shadow = Scalar.Lerp(shadow, over.ShadowIntensity, weight);
            angle += over.AngleModification * weight;
        }

        if (Light.IsAlive())
        {
            Light.Color = light with { A = 1 };
            Light.ShadowStrength = shadow;
            Turn(Light.Transform, angle, sunLeads ? SunAngle : MoonAngle);
        }
        var atmosphere = Atmosphere.Current;
        atmosphere.Sun = Light;
        atmosphere.AmbientSky = sky;
        atmosphere.AmbientEquator = equator;
        atmosphere.AmbientGround = ground;
        ShaderGlobals.SetVector(AmbientBase, equator);
        // The sky and the ground are stored as differences from the equator, so base plus
        // difference gives the colour back. A difference can be negative.
        ShaderGlobals.SetVector(AmbientSkyAdd, sky - equator);
        ShaderGlobals.SetVector(AmbientGroundAdd, ground - equator);
    }

    /// <summary>Weakens a tint while the sun is low, so that the night doesn't become even darker.</summary>
    private static void Soften(ref LightCapture tint, float sun)
    {
        const float atNight = 0.35f, risen = 0.1f;
        // With no sun, 0.35 of the tint remains: a channel of 0.2 becomes 1 - 0.8 * 0.35 = 0.72.
        // From a brightness of 0.1 the tint is unchanged.
        var rest = Scalar.Lerp(atNight, 1, Scalar.Clamp01(sun / risen));
        tint.SunColour = Color.Lerp(Color.White, tint.SunColour, rest);
        tint.AmbientSkyColour = Color.Lerp(Color.White, tint.AmbientSkyColour, rest);
        tint.AmbientColour = Color.Lerp(Color.White, tint.AmbientColour, rest);
        tint.AmbientGroundColour = Color.Lerp(Color.White, tint.AmbientGroundColour, rest);
    }

    /// <summary>The index of the last override that hides all earlier ones, or 0.</summary>
    private int FirstVisibleOverride()
    {
        // Index 0 needs no test, because it is the result anyway. A tint never ends the search,
        // since it needs the light below it.
        for (var i = _overrides.Count - 1; i > 0; i--)
            if (_overrides[i] is { Intensity: >= 1, Capture.IsTint: false })
                return i;
        return 0;
    }

    private void Turn(Transform light, float angle, float tilt)
    {
        angle -= Noon;
        // Wraps the angle to within half a day of zero, so that the arctangent below bends both
        // sides equally.
        angle -= FullDay * MathF.Round(angle / FullDay);
        // Small angles stay nearly unchanged and large ones are held below 90 /
        // AngleClampIntensity degrees. Zero would divide by zero, so it leaves the angle as it is.
        if (AngleClampIntensity != 0)
            angle = MathF.Atan(AngleClampIntensity * angle * Scalar.ToRadians) * Scalar.ToDegrees / AngleClampIntensity;
        var rotation = Quaternion.Normalize(
            Engine.Turn.About(Vector3.UnitX, tilt) * Engine.Turn.About(Vector3.UnitZ, angle) * Engine.Turn.About(Vector3.UnitX, 90));
        // The absolute value is needed because a quaternion and its negative are the same
        // rotation.
        if (MathF.Abs(Quaternion.Dot(rotation, light.LocalRotation)) < SameRotation)
            light.LocalRotation = rotation;
    }

    private static float Brightness(Color c) => 0.3f * c.R + 0.6f * c.G + 0.1f * c.B;

    /// <summary>Changes a blend between two values so that it stays near the brighter one for longer.</summary>
    private static float Force(float from, float to, float between, float power)
    {
        var most = MathF.Max(from, to);
        // Two black values have no brighter side, and dividing by them would fail, so the blend
        // stays linear.
        if (most <= 0)
            return between;
        var difference = (from - to) / most;
        var exponent = MathF.Abs(difference) * power + 1;
        // From 1 to 0.5 with a power of 2, the exponent is 2 and a blend of 0.5 becomes 0.25,
        // nearer the start. In the other direction it becomes 0.75, nearer the end.
        return difference >= 0 ? MathF.Pow(between, exponent) : 1 - MathF.Pow(1 - between, exponent);
    }
}
