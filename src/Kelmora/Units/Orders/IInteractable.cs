namespace Kelmora.Units;

/// <summary>A thing that a unit can walk to and use.</summary>
public interface IInteractable
{
    /// <summary>Where the unit stands while it uses the thing; null asks without a certain unit.</summary>
    Vector3 GetInteractPosition(MonoEntity? source);

    void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target);
}
