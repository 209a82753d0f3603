namespace Kelmora;

public sealed partial class TimeOfDay
{
    /// <summary>A sample of the light at one time of day.</summary>
    public struct LightCapture
    {
        public float TimeOfDay;

        /// <summary>Degrees that are added to the angle of the sun or moon.</summary>
        public float AngleModification;

        public float ShadowIntensity;
        public Color MoonColour;
        public Color SunColour;
        public Color AmbientSkyColour;

        /// <summary>The ambient colour at the horizon.</summary>
        public Color AmbientColour;

        public Color AmbientGroundColour;
    }
}
