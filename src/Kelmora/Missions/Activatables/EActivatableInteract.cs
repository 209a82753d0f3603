using Kelmora.Foundation;
using Kelmora.Units;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

/// <summary>Somebody walks up to it and uses it, once: a lever, a brake, a gate that was only stuck.</summary>
public class EActivatableInteract : ActivatableEntity, IInteractableEnabled, IInteractable
{
    /// <summary>Where it is used. Its object goes when that is done.</summary>
    public Transform? InteractPivot;

    public AudioClipBundle? Sound_Interact;

    /// <summary>Nothing moves before it holds.</summary>
    public WorldCondition? Condition;

    /// <summary>Said before that: what it is for, and what it waits for.</summary>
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
