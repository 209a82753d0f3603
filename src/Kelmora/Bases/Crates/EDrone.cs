using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Bases;

/// <summary>A drone that fetches crates from the place where they arrive, and brings them to free slots of its base.</summary>
public class EDrone : ESlotItem
{
    private const float RestBeforeFetch = 1;
    private const float PauseAfterFetch = 0.5f;
    private const float PauseAfterDrop = 0.7f;
    private const float Arrived = 0.99f;
    private const float HopHeight = 8;
    private const float FlightDuration = 2;

    private static readonly Vector3 AboveCargo = new(0, 2, 0);

    /// <summary>The slot where crates arrive.</summary>
    public ESlotBase? CrateEntry;

    /// <summary>The place where the drone rests.</summary>
    public Transform? HomingPivot;

    public int CrateLayerMask = -1;

    public AudioClipBundle? Sound_Drop;

    private readonly SlotFinderLogic _slotFinder = new();

    // 0 to 1 on the way to the resting place, 1 to 2 on the way to a crate, 2 to 3 on the way to the crate's slot.
    private float _progress = 1;
    private ESlotBase? _targetSlot;
    private float _delay;

    /// <summary>Nothing can be put on the drone, because it fetches its crates itself.</summary>
    public override bool AcceptsEntity(AcceptEntityInfo info) => false;

    /// <summary>Moves the drone by one frame. Returns the part of the flight that is done, up to 1.</summary>
    public float MoveTowardsPivot(Transform pivot, Vector3 offset, float progress, float baseProgress, float delay)
    {
        progress = MathF.Max(progress, baseProgress);
        var duration = delay + FlightDuration;
        _progress = MathF.Min(progress + Clock.FrameTime / duration, baseProgress + 1);
        var (from, to) = (Position, pivot.PointToWorld(offset));
        var t0 = duration * (progress - baseProgress);
        var t1 = duration * (_progress - baseProgress);
        var part = Scalar.Clamp01(Easing.StatefulPowerInOutL(t0 / FlightDuration, t1 / FlightDuration));
        var place = Vector3.Lerp(from, to, part);
        place.Y = Scalar.Lerp(from.Y - GetHop(t0), to.Y, part) + GetHop(t1);
        Transform.Position = place;
        if (BoundItem is { } cargo && cargo.IsAlive())
            cargo.Transform.Position += place - from;
        if (t1 < FlightDuration)
            return t1 / 4;
        return delay > 0 ? (t1 - FlightDuration) / 2 / delay + 0.5f : 1;
    }

    /// <summary>Moves a progress on by one frame, and returns the seconds of this part of the flight before and after.</summary>
    public static (float T0, float T1) ProgressTime(ref float progress, float baseProgress, float duration)
    {
        progress = MathF.Max(progress, baseProgress);
        var t0 = (progress - baseProgress) * duration;
        progress = MathF.Min(progress + Clock.FrameTime / duration, baseProgress + 1);
        return (t0, (progress - baseProgress) * duration);
    }

    public static Vector3 GetSwing(float time, float duration)
    {
        var x = Scalar.Clamp01(time / duration);
        return new(0, HopHeight * x * (1 - x), 0);
    }

    protected override void OnFrame()
    {
        if (!IsRegistered)
            return;
        var target = _targetSlot is { IsCapped: false } kept && kept.IsAlive() ? kept : _slotFinder.FindBestSlot(this);
        if (!ReferenceEquals(target, _targetSlot))
        {
            _targetSlot = target;
            // When its slot was taken meanwhile, a drone with a crate waits at its resting place: over the taken slot it would
            // hide what stands there.
            _progress = target is null && HasBoundItem ? 0 : MathF.Min(_progress, 2);
        }
        if (_delay > 0)
        {
            _delay -= Clock.FrameTime;
            return;
        }
        if (BoundItem is ESlottable cargo && target is not null)
            Deliver(cargo, target);
        else if (BoundItem is null && target is not null && CrateEntry is { TimeSinceBound: > RestBeforeFetch, BoundItem: ESlottable waiting })
            Fetch(waiting);
        else if (HomingPivot is not null && (_progress < 1 || Position != HomingPivot.Position))
            MoveTowardsPivot(HomingPivot, default, MathF.Min(_progress, 1), 0, 0);
    }

    private void Deliver(ESlottable cargo, ESlotBase target)
    {
        var offset = (target.Pivot is { } pivot ? target.Transform.PointToLocal(pivot.Position) : default) - (Pivot?.LocalPosition ?? default);
        if (MoveTowardsPivot(target.Transform, offset, _progress, 2, 0) < Arrived)
            return;
        cargo.BindToSlot(target, animateBind: true);
        Sound_Drop.Begin().SetPosition(Position).Play();
        _progress = 0;
        _delay = PauseAfterDrop;
    }

    private void Fetch(ESlottable waiting)
    {
        if (MoveTowardsPivot(waiting.Transform, AboveCargo, _progress, 1, 0) < Arrived)
            return;
        waiting.BindToSlot(this, animateBind: true);
        _delay = PauseAfterFetch;
    }

    private static float GetHop(float time)
    {
        var x = Scalar.Clamp01(time / FlightDuration);
        return HopHeight * x * (1 - x);
    }

    /// <summary>Finds a free slot for the crate that the drone carries, or for the one that waits to be fetched.</summary>
    public sealed class SlotFinderLogic : IEntityFilter
    {
        private const float Reach = 10_000;

        private ESlottable? _item;

        public ESlotBase? FindBestSlot(EDrone drone)
        {
            _item = drone.BoundItem as ESlottable ?? drone.CrateEntry?.BoundItem as ESlottable;
            return _item is null || drone.Segment is not { HasRoomForCrate: true } segment ? null
                : MonoEntityFilter.FindNearest(segment.Slots, _item.Position, Reach, this)
                    ?? ((_item as ECrate)?.SelectTurretFor(segment) is { } turret ? segment.FindSlotFor(_item.Position, turret) : null);
        }

        public bool ApplyFilter(GenericTarget target) => target.Component is ESlotBase slot && IsValidTarget(slot);
        public bool IsValidTarget(ESlotBase slot) => !slot.IsCapped && (_item is null || slot.AcceptsEntity(_item));
    }
}
