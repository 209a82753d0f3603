namespace Kelmora;

/// <summary>The light of a zone or a battle, which is blended over the light of the day.</summary>
public sealed class LightSnapshot : Asset
{
    public TimeOfDay.LightCapture Capture;

    /// <summary>
    /// True when the snapshot only colours the current light, so that nights stay dark. Otherwise it replaces that
    /// light at any time of day.
    /// </summary>
    public bool IsTint;
}
