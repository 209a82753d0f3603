namespace Kelmora.Rendering;

/// <summary>What a pulse on a thing says.</summary>
public enum PulseModes
{
    None = 0,
    Available = 1,
    Selected = 2,
}
