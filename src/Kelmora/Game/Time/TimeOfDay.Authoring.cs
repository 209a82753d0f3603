using Kelmora.Engine.Graphics;

namespace Kelmora;

// For authors: set the light of the scene by hand, then store it as a sample.
public sealed partial class TimeOfDay
{
    /// <summary>
    /// Stores the current light of the scene as the sample for this time of day, and replaces an existing one.
    /// Returns the index of the sample.
    /// </summary>
    public int AppendCurrentCapture()
    {
        var atmosphere = Atmosphere.Current;
        var capture = new LightCapture
        {
            TimeOfDay = Time,
            SunColour = Light.IsAlive() ? Light.Color : default,
            AmbientSkyColour = atmosphere.AmbientSky,
            AmbientColour = atmosphere.AmbientSky,
            AmbientGroundColour = atmosphere.AmbientGround,
        };
        var index = Array.FindIndex(Captures, sample => sample.TimeOfDay >= Time || IsSameTime(sample.TimeOfDay));
        if (index < 0)
            index = Captures.Length;
        var isThere = index < Captures.Length && IsSameTime(Captures[index].TimeOfDay);
        Captures = [.. Captures.AsSpan(0, index), capture, .. Captures.AsSpan(isThere ? index + 1 : index)];
        return index;

        bool IsSameTime(float time) => MathF.Abs(time - Time) < 0.0001f * MathF.Max(1, Time);
    }

    public void DeleteCapture(int index) => Captures = [.. Captures.AsSpan(0, index), .. Captures.AsSpan(index + 1)];
}
