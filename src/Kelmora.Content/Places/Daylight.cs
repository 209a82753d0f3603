using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Places;

/// <summary>The light of the day: clear and warm at noon, orange at dusk, blue and readable at night.</summary>
internal static class Daylight
{
    public static TimeOfDay Build(SceneObject world)
    {
        var thing = new SceneObject("Time of day", world);
        var sun = new SceneObject("Sun", thing).Add<Light>();
        return (TimeOfDay)thing.Add(new TimeOfDay
        {
            Light = sun,
            SunAngle = -35,
            MoonAngle = -25,
            Captures =
            [
                new()
                {
                    TimeOfDay = 0,
                    MoonColour = new(0.30f, 0.42f, 0.68f), ShadowIntensity = 0.4f,
                    AmbientSkyColour = new(0.16f, 0.22f, 0.38f), AmbientColour = new(0.14f, 0.18f, 0.30f), AmbientGroundColour = new(0.08f, 0.09f, 0.14f),
                },
                new()
                {
                    TimeOfDay = 80,
                    MoonColour = new(0.24f, 0.30f, 0.50f), ShadowIntensity = 0.35f,
                    AmbientSkyColour = new(0.24f, 0.26f, 0.40f), AmbientColour = new(0.22f, 0.20f, 0.30f), AmbientGroundColour = new(0.12f, 0.10f, 0.13f),
                },
                new()
                {
                    TimeOfDay = 100,
                    SunColour = new(1, 0.62f, 0.38f), ShadowIntensity = 0.6f,
                    AmbientSkyColour = new(0.45f, 0.42f, 0.50f), AmbientColour = new(0.40f, 0.33f, 0.34f), AmbientGroundColour = new(0.20f, 0.16f, 0.15f),
                },
                new()
                {
                    TimeOfDay = 180,
                    SunColour = new(1, 0.96f, 0.88f), ShadowIntensity = 0.85f,
                    AmbientSkyColour = new(0.50f, 0.60f, 0.75f), AmbientColour = new(0.42f, 0.42f, 0.42f), AmbientGroundColour = new(0.20f, 0.18f, 0.15f),
                },
            ],
        });
    }
}
