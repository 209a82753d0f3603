namespace Kelmora.Rendering;

/// <summary>How a place draws the eye.</summary>
public enum PulseModes
{
    None = 0,
    Available = 1,
    Selected = 2,
}
