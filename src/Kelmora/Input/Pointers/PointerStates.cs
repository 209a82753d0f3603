namespace Kelmora.Input;

/// <summary>What a pointer did last.</summary>
public enum PointerStates
{
    None = 0,
    Released = 1,
    Down = 2,
}
