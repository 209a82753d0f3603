using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Places;

/// <summary>The light of the day: clear and warm at noon, orange at dusk, blue and readable at night.</summary>
internal static class Daylight
{
    /// <summary>The light for the picture of a map, which has to be readable at midnight, too.</summary>
    public static LightSnapshot ForMaps() => new()
    {
        Name = "Map",
        Capture = new()
        {
            SunColour = new(0.87f, 0.80f, 0.66f), ShadowIntensity = 0.6f,
            AmbientSkyColour = new(0.42f, 0.50f, 0.59f), AmbientColour = new(0.35f, 0.39f, 0.45f), AmbientGroundColour = new(0.28f, 0.26f, 0.23f),
        },
    };

    /// <summary>The length of a day in minutes of play.</summary>
    public const int MinutesPerDay = 12;

    public static TimeOfDay Build(SceneObject world)
    {
        var thing = new SceneObject("Time of day", world);
        var sun = new SceneObject("Sun", thing).Add<Light>();
        return (TimeOfDay)thing.Add(new TimeOfDay
        {
            Light = sun,
            BaseRate = 360f / 60 / MinutesPerDay,
            SunAngle = -35,
            MoonAngle = -25,
            Captures =
            [
                new()
                {
                    TimeOfDay = 0,
                    MoonColour = new(0.29f, 0.38f, 0.58f), ShadowIntensity = 0.55f,
                    AmbientSkyColour = new(0.19f, 0.25f, 0.39f), AmbientColour = new(0.16f, 0.20f, 0.31f), AmbientGroundColour = new(0.10f, 0.11f, 0.16f),
                },
                new()
                {
                    TimeOfDay = 78,
                    MoonColour = new(0.25f, 0.30f, 0.47f), ShadowIntensity = 0.4f,
                    AmbientSkyColour = new(0.25f, 0.27f, 0.40f), AmbientColour = new(0.22f, 0.21f, 0.31f), AmbientGroundColour = new(0.12f, 0.10f, 0.14f),
                },
                // One light is both the sun and the moon. It turns round while it is dark, when all light comes from
                // the sky. Only the sky's colour is raised for that: the horizon takes the ambient colour, and would flash.
                new()
                {
                    TimeOfDay = 81,
                    AmbientSkyColour = new(0.53f, 0.50f, 0.60f), AmbientColour = new(0.41f, 0.36f, 0.47f), AmbientGroundColour = new(0.26f, 0.20f, 0.24f),
                },
                new()
                {
                    TimeOfDay = 84,
                    SunColour = new(0.42f, 0.20f, 0.11f), ShadowIntensity = 0.4f,
                    AmbientSkyColour = new(0.41f, 0.40f, 0.56f), AmbientColour = new(0.37f, 0.33f, 0.45f), AmbientGroundColour = new(0.22f, 0.17f, 0.22f),
                },
                new()
                {
                    TimeOfDay = 87,
                    SunColour = new(0.92f, 0.46f, 0.24f), ShadowIntensity = 0.55f,
                    AmbientSkyColour = new(0.37f, 0.38f, 0.55f), AmbientColour = new(0.33f, 0.31f, 0.44f), AmbientGroundColour = new(0.19f, 0.15f, 0.20f),
                },
                new()
                {
                    TimeOfDay = 96,
                    SunColour = new(1.12f, 0.64f, 0.36f), ShadowIntensity = 0.75f,
                    AmbientSkyColour = new(0.38f, 0.42f, 0.60f), AmbientColour = new(0.34f, 0.34f, 0.47f), AmbientGroundColour = new(0.20f, 0.17f, 0.21f),
                },
                new()
                {
                    TimeOfDay = 110,
                    SunColour = new(1.06f, 0.74f, 0.46f), ShadowIntensity = 0.85f,
                    AmbientSkyColour = new(0.39f, 0.45f, 0.59f), AmbientColour = new(0.34f, 0.36f, 0.45f), AmbientGroundColour = new(0.21f, 0.18f, 0.18f),
                },
                new()
                {
                    TimeOfDay = 140,
                    SunColour = new(0.90f, 0.74f, 0.52f), ShadowIntensity = 0.88f,
                    AmbientSkyColour = new(0.41f, 0.48f, 0.57f), AmbientColour = new(0.35f, 0.37f, 0.42f), AmbientGroundColour = new(0.26f, 0.24f, 0.21f),
                },
                new()
                {
                    TimeOfDay = 180,
                    SunColour = new(0.87f, 0.78f, 0.61f), ShadowIntensity = 0.88f,
                    AmbientSkyColour = new(0.42f, 0.50f, 0.59f), AmbientColour = new(0.35f, 0.39f, 0.45f), AmbientGroundColour = new(0.28f, 0.26f, 0.23f),
                },
            ],
        });
    }
}
