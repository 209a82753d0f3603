/*
 * Lets derived classes play out the taking of a pickup: PerformPickup decides what happens, and
 * BeginCollecting starts an update that shrinks the parts until NotifyCollected removes the
 * pickup. StopCollecting breaks this off and restores the sizes. Being in the entity map is tied
 * to being registered.
 */
using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>A pickup that is taken by a soldier who walks over it, and is seen shrinking away.</summary>
public abstract class ECollectablePickup : EActivatablePickup, ICollectable
{
    private TimedEvent _pickTime;
    private UpdateBinding _updateBinding;
    private Vector3[] _partSizes = [];

    /// <summary>Raised in every frame while the pickup shrinks away.</summary>
    public event Action? OnPickup;

    public TimedEvent PickTime => _pickTime;

    public abstract void PerformPickup(MonoEntity? source);

    public override void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target)
    {
        PerformPickup(source);
        base.Interact(source, task, ref target);
    }

    public override void RegisterSelf(bool enable)
    {
        if (!enable)
            World?.EntityMap?.Register(this, Position, false);
        base.RegisterSelf(enable);
        if (enable)
            World?.EntityMap?.Register(this, Position, true);
    }

    protected void BeginCollecting()
    {
        _pickTime.Set();
        // The shrinking overwrites the scales, so the full sizes are kept for StopCollecting. Call
        // this only at full size, or shrunken sizes are recorded as full.
        _partSizes = new Vector3[Transform.ChildCount];
        for (var i = 0; i < _partSizes.Length; i++)
            _partSizes[i] = Transform[i].LocalScale;
        Sound_Collect.Begin().SetPosition(Position).Play();
        if (!_updateBinding.IsValid)
            _updateBinding = World.OnUpdate.Register(0, StepCollecting);
    }

    /// <summary>Stops the shrinking, and gives all parts their full size again.</summary>
    protected void StopCollecting()
    {
        _updateBinding.Dispose();
        _pickTime = default;
        // Both bounds are needed, as the number of children may have changed since the sizes were
        // taken.
        for (var i = 0; i < _partSizes.Length && i < Transform.ChildCount; i++)
            Transform[i].LocalScale = _partSizes[i];
    }

    protected override void OnDestroy()
    {
        _updateBinding.Dispose();
        base.OnDestroy();
    }

    private void StepCollecting()
    {
        // Each part starts 0.1 seconds after the one before. Without parts this is true at once,
        // and the pickup goes in the first step.
        var isGone = CollectAnimation.Step(Transform, _pickTime.TimeSinceEvent);
        OnPickup?.Invoke();
        if (!isGone)
            return;
        _updateBinding.Dispose();
        NotifyCollected();
    }
}
