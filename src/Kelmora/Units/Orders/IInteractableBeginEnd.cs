namespace Kelmora.Units;

/// <summary>A thing that is used for as long as the unit stays with it.</summary>
public interface IInteractableBeginEnd : IInteractable
{
    void RegisterInteraction(MonoEntity source, TaskInteract task, bool enable);
}
