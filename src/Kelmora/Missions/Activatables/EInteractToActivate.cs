using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Units;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

/// <summary>A lever or button for a thing that stands elsewhere.</summary>
public class EInteractToActivate : MonoEntity, IInteractableEnabled, IInteractable, IActivatableListener, IEntityOrderOnClick
{
    /// <summary>Where the lever is used. This object disappears once that is done.</summary>
    public Transform? InteractPivot;

    public ActivatableEntity? Target;

    public AudioClipBundle? Sound_Interact;

    /// <summary>The condition that has to hold before the lever can be used.</summary>
    public WorldCondition? Condition;

    /// <summary>The message while the condition does not hold: what the lever is for, and what it waits for.</summary>
    public string Refusal = "It does not move. Something else has to be done first.";

    public virtual bool CanInteract(MonoEntity? source) => Target.IsAlive() && !Target.IsActivated;

    public virtual Vector3 GetInteractPosition(MonoEntity? source) => (InteractPivot.IsAlive() ? InteractPivot : Transform).Position;

    public virtual void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target)
    {
        if (Condition.IsMet(World))
        {
            Sound_Interact.Begin().SetPosition(Position).Play();
            Target?.SetActivated(true);
        }
        else if (Game.Instance?.PlayUI is { } hud)
            hud.ShowThere(source, task, () => hud.Tell("Not yet", Refusal)).Forget();
    }

    public virtual void NotifyActivated(IActivatable activatable) { }

    public virtual void NotifyActivatedChanged(IActivatable? activatable, bool activated)
    {
        if (InteractPivot.IsAlive())
            InteractPivot.SceneObject.Active = !activated;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Target is null)
            return;
        Target.RegisterListener(this, true);
        NotifyActivatedChanged(null, Target.IsActivated);
    }

    protected override void OnDisable()
    {
        Target?.RegisterListener(this, false);
        base.OnDisable();
    }
}
