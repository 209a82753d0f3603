/*
 * Opens a gate when a soldier enters its trigger, and steps it only while there is a change to
 * carry out. SetActivated lets a change through if the condition holds; NotifyActivatedChanged
 * registers the gate with the world, and Step then runs the clip, shows the objects of the state
 * reached and unregisters again. _player and _steppedBy are null while the gate is at rest.
 */
using Kelmora.Engine.Animation;
using Kelmora.Foundation;
using Kelmora.Units;
using Kelmora.WorldLogic;

namespace Kelmora.Missions;

/// <summary>A gate or door that opens before a soldier who comes near. It needs a <see cref="TriggerVolume"/>.</summary>
public class EActivatableAnimated : ActivatableEntity, ISystemUpdatable
{
    /// <summary>The gate can only be opened or closed while this condition holds.</summary>
    public WorldCondition? Condition;

    /// <summary>Which objects are shown in which states. The first entry without a target ends the list.</summary>
    public EnableStates[] ObjectStates = [];

    public AudioClipBundle? Sound_Activate;
    public AnimationClip? OpenAnimation;

    private ClipPlayer? _player;
    private World? _steppedBy;

    [Flags]
    public enum States
    {
        Unactivated = 1,
        Activating = 2,
        Activated = 4,
    }

    public record struct EnableStates(States State, SceneObject? Target);

    public void SetState(States state)
    {
        foreach (var (states, target) in ObjectStates)
        {
            if (target is null)
                return;
            // One entry can serve several states: Activating | Activated is 6, so 6 & 4 shows the
            // target once the gate is open, and 6 & 1 hides it while the gate is shut.
            target.Active = (states & state) != 0;
        }
    }

    public bool CheckCondition() => Condition.IsMet(World);

    public override void SetActivated(bool activated)
    {
        if (CheckCondition())
            base.SetActivated(activated);
    }

    public override void NotifyActivatedChanged(bool activated, bool isUserAction)
    {
        if (isUserAction)
            Sound_Activate.Begin().SetPosition(Position).Play();
        // A second change during the movement keeps the one registration. Without a world the
        // field stays null, so that the next change tries again.
        if (_steppedBy is null)
            (_steppedBy = World)?.RegisterUpdatable(this, true);
    }

    public virtual void Step(in WorldTime time)
    {
        if (OpenAnimation is not null)
        {
            if (_player is null)
                BeginClip(OpenAnimation);
            // Only opening takes time. On closing, the clip is set back to its start and the end
            // state is shown in this same step.
            if (IsActivated && !_player!.IsComplete)
            {
                SetState(States.Activating);
                return;
            }
            // A gate that is closed while it opens must not stay ajar.
            if (!IsActivated)
                _player!.Time = 0;
        }
        SetState(IsActivated ? States.Activated : States.Unactivated);
        // The world that was registered with is the one to leave, even if World has changed since.
        _steppedBy?.RegisterUpdatable(this, false);
        _steppedBy = null;
        EndClip();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SetState(States.Unactivated);
        if (Get<TriggerVolume>() is { } trigger)
            trigger.OnEnter += Trigger_OnEnter;
    }

    protected override void OnDestroy()
    {
        _steppedBy?.RegisterUpdatable(this, false);
        EndClip();
        base.OnDestroy();
    }

    private void Trigger_OnEnter(ESoldier soldier) => SetActivated(true);

    private void BeginClip(AnimationClip clip)
    {
        _player = Get<ClipPlayer>() ?? SceneObject.Add<ClipPlayer>();
        _player.Enabled = true;
        _player.Clip = clip;
        _player.Time = 0;
        if (IsActivated)
            _player.Play();
        else
            _player.Pause();
    }

    private void EndClip()
    {
        if (_player.IsAlive())
            _player.Enabled = false;
        _player = null;
    }
}
