using Kelmora.Foundation;
using Kelmora.Units;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

/// <summary>A thing that a soldier walks up to and uses once: a lever, a brake, a gate that was only stuck.</summary>
public class EActivatableInteract : ActivatableEntity, IInteractableEnabled, IInteractable
{
    /// <summary>Where the thing is used. This object disappears once that is done.</summary>
    public Transform? InteractPivot;

    public AudioClipBundle? Sound_Interact;

    /// <summary>The condition that has to hold before the thing can be used.</summary>
    public WorldCondition? Condition;

    /// <summary>The message while the condition does not hold: what the thing is for, and what it waits for.</summary>
    public string Refusal = "It does not move. Something else has to be done first.";

    public virtual bool CanInteract(MonoEntity? source) => !IsActivated;

    public virtual Vector3 GetInteractPosition(MonoEntity? source) => (InteractPivot.IsAlive() ? InteractPivot : Transform).Position;

    public virtual void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target)
    {
        if (Condition.IsMet(World))
        {
            Sound_Interact.Begin().SetPosition(Position).Play();
            SetActivated(true);
        }
        else if (Game.Instance?.PlayUI is { } hud)
            hud.ShowThere(source, task, () => hud.Tell("Not yet", Refusal)).Forget();
    }

    public override void NotifyActivatedChanged(bool activated, bool isUserAction)
    {
        if (InteractPivot.IsAlive())
            InteractPivot.SceneObject.Active = !activated;
    }
}
