namespace Kelmora.Units;

/// <summary>Can be walked to and used.</summary>
public interface IInteractable
{
    /// <summary>Where the unit stands while it uses this. Also asked without a unit.</summary>
    Vector3 GetInteractPosition(MonoEntity? source);

    void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target);
}
