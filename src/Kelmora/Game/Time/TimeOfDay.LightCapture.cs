namespace Kelmora;

public sealed partial class TimeOfDay
{
    /// <summary>The light at one time of the day.</summary>
    public struct LightCapture
    {
        public float TimeOfDay;

        /// <summary>Degrees added to the light's path.</summary>
        public float AngleModification;

        public float ShadowIntensity;
        public Color MoonColour;
        public Color SunColour;
        public Color AmbientSkyColour;

        /// <summary>At the horizon.</summary>
        public Color AmbientColour;

        public Color AmbientGroundColour;
    }
}
