namespace Kelmora;

/// <summary>A light of its own for a zone or a battle.</summary>
public sealed class LightSnapshot : Asset
{
    public TimeOfDay.LightCapture Capture;

    /// <summary>Colours the light that there is, and lets night be night. Else it takes its place, whatever the hour.</summary>
    public bool IsTint;
}
