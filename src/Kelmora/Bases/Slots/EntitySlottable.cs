using Kelmora.Foundation;

namespace Kelmora.Bases;

/// <summary>Finds the slot that holds an entity, and brings the entity into it: by a pop, or by a drop.</summary>
public class EntitySlottable : IUpdatable, IDisposable
{
    private TimedEvent<Animations> _animation;
    private Updatables.Reference _updateBinding;

    public enum Animations
    {
        None = 0,
        Spawn = 1,
        SlotBind = 2,
    }

    public MonoEntity? Entity { get; private set; }

    public ESlotBase? Slot => Entity?.Container as ESlotBase;
    public Animations Animation => _animation.Value;

    public void Initialise(MonoEntity entity) => Entity = entity;

    public void BeginAnimation(Animations animation)
    {
        _animation.Set(animation);
        if (animation == Animations.None)
            Dispose();
        else if (!_updateBinding.IsValid && Entity?.Play is { } play)
            _updateBinding = play.OnUpdate.Register(0, this);
    }

    /// <summary>Puts the entity where its slot holds it.</summary>
    public void SnapToPivot()
    {
        if (Slot?.GetPivot() is not { } pivot)
            return;
        var transform = Entity!.Transform;
        transform.Position = pivot.Position;
        transform.Rotation = pivot.Rotation;
        transform.LocalScale = Vector3.One;
    }

    public virtual void OnUpdate() => BeginAnimation(Animations.None);

    public void Dispose() => _updateBinding.Dispose();
}
