using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Content.Missions;

/// <summary>Something that a mission is about. It comes with the mission: nobody can use it up before.</summary>
internal sealed class MissionThing : EActivatableInteract, IStageProp, IEntityOrderOnClick, IQuickTimeEvent
{
    private const float HopSpeed = 7;
    private const float Reach = 3;

    /// <summary>What is there once it was used, also when the mission is long over.</summary>
    public SceneObject? Rest;

    /// <summary>It takes some pulling: a while, or less for who helps.</summary>
    public bool IsStuck;

    /// <summary>It does not want to be caught: each time it is off to the next of these.</summary>
    public Vector3[] Escapes = [];

    private (Vector3 Place, Vector3 Beside) _stand;
    private int _escaped;
    private UIQTEManager? _prompts;
    private MonoEntity? _puller;
    private TaskInteract? _held;

    public bool IsOpen { get; private set; }

    public override bool CanInteract(MonoEntity? source) => IsOpen && base.CanInteract(source);

    /// <summary>As near as one can get: the land around it may change.</summary>
    public override Vector3 GetInteractPosition(MonoEntity? source)
    {
        var place = base.GetInteractPosition(source);
        if (place != _stand.Place)
            _stand = (place, World?.SampleNavPosition(place, out var hit, Reach) == true ? hit.position : place);
        return _stand.Beside;
    }

    public void SetOpen(bool isOpen)
    {
        IsOpen = isOpen;
        if (!isOpen)
            LetGo();
        Show();
    }

    public override void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target)
    {
        if (!CanInteract(source))
        {
            LetGo();
            return;
        }
        if (_escaped < Escapes.Length)
        {
            if (!IsHopping)
            {
                _escaped++;
                Sound_Interact.Begin().SetPosition(Position).Play();
            }
            Hold(task);
        }
        else if (_prompts is not null)
        {
            // Nobody sees the prompt any more: then it comes loose by itself.
            if (!_prompts.IsLive)
                NotifyAction(source);
        }
        else if (IsStuck && FindPrompts() is { IsLive: true } prompts)
        {
            (_prompts, _puller) = (prompts, source);
            prompts.RegisterEvent(this, source, true);
            Hold(task);
        }
        else
        {
            Use();
        }
    }

    /// <summary>It has come loose, if somebody still holds it.</summary>
    public void NotifyAction(MonoEntity source)
    {
        var isHeld = source.IsAlive() && _held?.GetIsInRange(source) == true;
        LetGo();
        if (isHeld)
            Use();
    }

    public override void NotifyActivatedChanged(bool activated, bool isUserAction)
    {
        base.NotifyActivatedChanged(activated, isUserAction);
        Show();
    }

    protected override void OnFrame()
    {
        if (!IsHopping)
            return;
        var way = GetPlace() - Transform.Position;
        Transform.Position += way * MathF.Min(1, HopSpeed * Clock.FrameTime / way.Length());
    }

    private static UIQTEManager? FindPrompts()
    {
        var found = new List<UIQTEManager>();
        Game.Instance?.PlayUI?.ExplorePanel?.GetObjectNoLoad()?.SceneObject.GetBelow(found);
        return found.Count > 0 ? found[0] : null;
    }

    private bool IsHopping => Vector3.DistanceSquared(Transform.Position, GetPlace()) > 0.01f;

    private Vector3 GetPlace() => _escaped == 0 ? Transform.Position : Escapes[_escaped - 1];

    private void Use()
    {
        // A script may put it right at once: nobody goes on pulling for that.
        _held?.Cancel();
        LetGo();
        Sound_Interact.Begin().SetPosition(Position).Play();
        SetActivated(true);
    }

    /// <summary>Whoever is at it stays at it.</summary>
    private void Hold(TaskInteract task)
    {
        if (ReferenceEquals(_held, task))
            return;
        _held?.SustainInteraction(false);
        _held = task;
        task.SustainInteraction(true);
    }

    private void LetGo()
    {
        if (_prompts.IsAlive() && _puller is not null)
            _prompts.RegisterEvent(this, _puller, false);
        _held?.SustainInteraction(false);
        (_prompts, _puller, _held) = (null, null, null);
    }

    private void Show()
    {
        if (Rest.IsAlive())
            Rest.Active = IsActivated;
        SceneObject.Active = IsOpen || IsActivated && Rest.IsAlive();
    }
}
