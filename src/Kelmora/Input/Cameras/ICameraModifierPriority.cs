namespace Kelmora.Input;

/// <summary>Says when a modifier's turn comes; without it the priority is 0.</summary>
public interface ICameraModifierPriority
{
    int Priority { get; }
}
