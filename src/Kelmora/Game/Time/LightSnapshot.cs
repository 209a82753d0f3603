namespace Kelmora;

/// <summary>A light of its own for a zone or a battle.</summary>
public sealed class LightSnapshot : Asset
{
    public TimeOfDay.LightCapture Capture;
}
