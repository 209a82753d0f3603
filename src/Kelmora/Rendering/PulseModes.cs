namespace Kelmora.Rendering;

/// <summary>How a place attracts the player's attention.</summary>
public enum PulseModes
{
    None = 0,
    Available = 1,
    Selected = 2,
}
