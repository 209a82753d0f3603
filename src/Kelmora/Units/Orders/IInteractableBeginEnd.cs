namespace Kelmora.Units;

/// <summary>Is used for as long as the unit stays.</summary>
public interface IInteractableBeginEnd : IInteractable
{
    void RegisterInteraction(MonoEntity source, TaskInteract task, bool enable);
}
