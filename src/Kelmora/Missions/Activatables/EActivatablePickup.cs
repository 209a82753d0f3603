using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>A thing that lies in the land until a soldier takes it.</summary>
public class EActivatablePickup : ActivatableEntity, IInteractableEnabled, IInteractable, IEntityOrderOnClick
{
    private const string PickupAnimation = "Pickup";

    /// <summary>True to destroy the pickup when it is taken; otherwise it is only hidden.</summary>
    public bool DestroyOnCollect = true;

    public AudioClipBundle? Sound_Collect;

    public virtual bool CanInteract(MonoEntity? source) => !IsActivated;

    public virtual Vector3 GetInteractPosition(MonoEntity? source) => Position;

    public virtual void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target)
    {
        if (!IsActivated)
            SetActivated(true);
        (source as IEntityAnimatable)?.PlayAnimation(PickupAnimation);
    }

    public override void NotifyActivatedChanged(bool activated, bool isUserAction)
    {
        if (activated && isUserAction)
            Sound_Collect.Begin().SetPosition(Position).Play();
        SceneObject.Active = !activated;
    }

    /// <summary>Removes the pickup. Called when it has shrunk away.</summary>
    public void NotifyCollected()
    {
        if (DestroyOnCollect)
            DestroySelf();
        else
            SceneObject.Active = false;
    }
}
