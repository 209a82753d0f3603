namespace Kelmora.Input;

/// <summary>Gives a modifier a priority other than 0. Modifiers with a higher priority are applied later.</summary>
public interface ICameraModifierPriority
{
    int Priority { get; }
}
