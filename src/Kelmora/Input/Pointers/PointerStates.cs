namespace Kelmora.Input;

/// <summary>The last change of a pointer's buttons.</summary>
public enum PointerStates
{
    None = 0,
    Released = 1,
    Down = 2,
}
