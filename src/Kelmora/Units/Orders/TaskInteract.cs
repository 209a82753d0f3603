using Kelmora.Foundation;
using Kelmora.Terrain;

namespace Kelmora.Units;

/// <summary>The order to walk to a thing and use it. It ends after one use, unless something sustains it.</summary>
public class TaskInteract : TaskMove
{
    public const float InteractDistance = 1;

    /// <summary>How far beside the first unit a later one stands, in metres, while both use the thing. Still within reach.</summary>
    private const float ElbowRoom = 0.95f;

    private HashSet<MonoEntity>? _interactors;
    private int _sustainCount;

    public TaskInteract(IInteractable? interactable) : base(default)
    {
        Interactable = interactable;
        RequireBeginEnd = interactable is IInteractableBeginEnd;
        Location = GetTargetLocation(null);
    }

    /// <summary>True when units begin and end to use the thing, and stay in between.</summary>
    public bool RequireBeginEnd { get; set; }

    public IInteractable? Interactable { get; }

    public bool IsSustained => _sustainCount != 0;

    private bool IsGone => Interactable is not null && !Interactable.IsAlive();

    public bool IsInteracting(MonoEntity source) => _interactors?.Contains(source) == true;

    /// <summary>Keeps the order alive after a use. Counted.</summary>
    public void SustainInteraction(bool enable) => _sustainCount += enable ? 1 : -1;

    public override float GetTaskScore(MonoEntity? source) => IsGone ? -1 : GetTaskStateScore();

    public virtual Vector3 GetTargetLocation(MonoEntity? source) => Interactable?.GetInteractPosition(source) ?? default;

    public virtual bool GetIsInRange(MonoEntity source) =>
        Ground.DistanceSqr(source.Position, GetTargetLocation(source)) <= InteractDistance * InteractDistance;

    public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
    {
        if (IsGone)
        {
            Cancel();
            return;
        }
        Location = GetTargetLocation(source);
        base.UpdateTarget(source, ref target);
        // The first unit stands at the thing itself; the others go straight to a place beside it.
        if (IsSustained && FindRoomBeside(source) is { } beside)
            target.SetLocation(beside);
        if (!GetIsInRange(source))
            return;
        if (RequireBeginEnd)
            UpdateRegisterInteraction(source, true);
        PerformInteraction(source, ref target);
    }

    public virtual void PerformInteraction(MonoEntity source, ref TaskTarget target)
    {
        Interactable?.Interact(source, this, ref target);
        if (_sustainCount == 0)
            Cancel();
    }

    public virtual void RegisterInteraction(MonoEntity source, bool enable)
    {
        if (Interactable is not IInteractableBeginEnd interactable)
            return;
        interactable.RegisterInteraction(source, this, enable);
        SustainInteraction(enable);
    }

    public override void RegisterSource(MonoEntity source, bool enable)
    {
        if (!enable && RequireBeginEnd)
            UpdateRegisterInteraction(source, false);
        base.RegisterSource(source, enable);
    }

    /// <summary>Shows the marker, also for a silent order, until a unit has arrived.</summary>
    public override void SetReticleEnabled(bool enable) =>
        ShowReticle(enable && _interactors is not { Count: > 0 }, static reticles => reticles.InteractMarkerTemplate);

    protected override Vector3 GetPlace(MonoEntity source) => Location;

    private Vector3? FindRoomBeside(MonoEntity source)
    {
        var index = 0;
        while (index < Sources.Count && !ReferenceEquals(Sources[index], source))
            index++;
        if (index == 0 || Interactable is not MonoEntity thing)
            return null;
        var side = (thing.Transform.Right with { Y = 0 }).Unit() * ElbowRoom;
        if (Vector3.Dot(source.Position - Location, side) < 0)
            side = -side;
        for (var i = 0; i < 2; i++, side = -side)
            if (source.World?.Navigation?.IsWalkable(Location + side, NavAgent.Human) != false)
                return Location + side;
        return null;
    }

    private void UpdateRegisterInteraction(MonoEntity source, bool enable)
    {
        _interactors ??= new(ReferenceEqualityComparer.Instance);
        if (_interactors.Contains(source) == enable)
            return;
        _interactors.AddRemove(source, enable);
        RegisterInteraction(source, enable);
        // The thing may drive away, and its marker would stay behind.
        if (enable)
            SetReticleEnabled(false);
    }
}
