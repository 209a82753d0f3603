using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Content.Missions;

/// <summary>A thing that belongs to a mission. It appears with the mission, so that it can't be used before.</summary>
internal class MissionThing : EActivatableInteract, IStageProp, IEntityOrderOnClick
{
    private const float Reach = 3;

    /// <summary>What stays in the place of the thing once that was used, even when the mission is long over.</summary>
    public SceneObject? Rest;

    /// <summary>What the hero wears from the moment he takes this thing until the mission is done, or null.</summary>
    public CustomizableItem? Load;

    private (Vector3 Place, Vector3 Beside) _stand;
    private TaskInteract? _held;
    private bool _isCarried;

    public bool IsOpen { get; private set; }

    public override bool CanInteract(MonoEntity? source) => IsOpen && base.CanInteract(source);

    /// <summary>
    /// The nearest place that a soldier can reach, because some things stand among rocks or in a wall.
    /// </summary>
    public override Vector3 GetInteractPosition(MonoEntity? source)
    {
        var place = base.GetInteractPosition(source);
        if (place != _stand.Place)
            _stand = (place, World?.SnapToGround(place, Reach) ?? place);
        return _stand.Beside;
    }

    public void SetOpen(bool isOpen)
    {
        IsOpen = isOpen;
        if (!isOpen)
            LetGo();
        Show();
    }

    public sealed override void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target)
    {
        if (CanInteract(source))
            Try(source, task);
        else
            LetGo();
    }

    public override void NotifyActivatedChanged(bool activated, bool isUserAction)
    {
        base.NotifyActivatedChanged(activated, isUserAction);
        // Also heard when no soldier touches the thing, as when the Scout throws a letter into its box.
        if (activated && isUserAction)
            Sound_Interact.Begin().SetPosition(Position).Play();
        Show();
    }

    public void Show()
    {
        if (Rest.IsAlive())
            Rest.Active = IsActivated;
        SceneObject.Active = IsOpen || IsActivated && Rest.IsAlive();
        var isCarried = Load is not null && IsOpen && IsActivated && GetAbove<MissionV2>() is { System: { } missions } mission
            && !missions.GetIsMissionComplete(mission);
        if (isCarried == _isCarried)
            return;
        _isCarried = isCarried;
        World?.Soldier?.WearItem(Load!, isCarried);
    }

    /// <summary>Called when a soldier reaches for the thing, and again and again while he holds it.</summary>
    protected virtual void Try(MonoEntity source, TaskInteract task) => Use();

    protected void Use()
    {
        // The task ends first: a script may reset the thing at once, and the soldier must not go on pulling.
        _held?.Cancel();
        LetGo();
        SetActivated(true);
    }

    protected bool IsHeldBy(MonoEntity source) => source.IsAlive() && _held?.GetIsInRange(source) == true;

    /// <summary>Keeps the soldier who uses the thing there.</summary>
    protected void Hold(TaskInteract task)
    {
        if (ReferenceEquals(_held, task))
            return;
        _held?.SustainInteraction(false);
        _held = task;
        task.SustainInteraction(true);
    }

    protected virtual void LetGo()
    {
        _held?.SustainInteraction(false);
        _held = null;
    }
}
