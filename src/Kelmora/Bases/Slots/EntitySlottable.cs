using Kelmora.Foundation;
using Kelmora.Rendering;

namespace Kelmora.Bases;

/// <summary>Knows the slot that holds an entity, and moves the entity into it with an animation.</summary>
/// <remarks>Not an IDisposable, because copies of a template would share the object.</remarks>
public class EntitySlottable : IUpdatable
{
    private const float SpawnTime = 0.4f;
    private const float TurnTime = 0.3f;
    private const float FallTime = 0.5f;
    private const float LeastDrop = 0.1f;

    private static readonly Easing.EStateful<Easing.EOut<Easing.EPower>> Approach = Easing.StatefulPowerOut(0.4f);
    private static readonly Easing.EStateful<Easing.EPower> Fall = Easing.StatefulPowerIn(FallTime, 5);
    private static readonly Easing.EStateful<Easing.EInOut<Easing.EPower>> Settle = Easing.StatefulPowerInOut(0.4f);

    /// <summary>The effect when the entity begins to fall.</summary>
    public ImpactEffect? BeginVertical;

    /// <summary>The effect when the entity lands.</summary>
    public ImpactEffect? PoundEffect;

    [NotAuthored] private TimedEvent<Animations> _animation;
    [NotAuthored] private Updatables.Reference _updateBinding;

    public enum Animations
    {
        None = 0,

        /// <summary>The entity grows out of its slot.</summary>
        Spawn = 1,

        /// <summary>The entity flies to its slot and drops into it.</summary>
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

    /// <summary>
    /// Lets the entity grow out of its slot. While the game runs in the background, the entity appears at once.
    /// </summary>
    public void BeginSpawn()
    {
        if (Entity?.Play is { IsForeground: true })
            BeginAnimation(Animations.Spawn);
        else
            SnapToPivot();
    }

    /// <summary>Puts the entity at the place where its slot holds it.</summary>
    public void SnapToPivot()
    {
        if (Slot?.GetPivot() is not { } pivot)
            return;
        Place(pivot.Position, pivot.Rotation);
        Entity!.Transform.LocalScale = Vector3.One;
    }

    public virtual void OnUpdate()
    {
        var time = _animation.TimeSinceEvent;
        if (!Entity.IsAlive() || (Animation == Animations.Spawn ? UpdateSpawn(time) : UpdateBind(time)))
            BeginAnimation(Animations.None);
    }

    public void Dispose() => _updateBinding.Dispose();

    private bool UpdateSpawn(float time)
    {
        if (Slot?.GetPivot() is not { } pivot)
            return true;
        Place(pivot.Position, pivot.Rotation);
        Entity!.Transform.LocalScale = new Vector3(Easing.BubbleEase2(0, 1, 0.5f, 5, Scalar.Clamp01((time + 0.05f) / 1.05f)));
        return time >= SpawnTime;
    }

    private bool UpdateBind(float time)
    {
        var transform = Entity!.Transform;
        var isThere = true;
        if (Slot?.GetPivot() is { } pivot)
        {
            var (near, fall) = (Scalar.Clamp01(Approach.Evaluate(time)), Fall.Evaluate(time));
            PlayEffects(time, transform.Position.Y, pivot.Position);
            var position = Vector3.Lerp(transform.Position, pivot.Position, near);
            position.Y = float.Lerp(transform.Position.Y, pivot.Position.Y, Scalar.Clamp01(fall));
            Place(position, Quaternion.Lerp(transform.Rotation, pivot.Rotation, near));
            isThere = fall >= 1;
        }
        var settled = Settle.Evaluate(time);
        transform.LocalScale = Vector3.Lerp(transform.LocalScale, Vector3.One, Scalar.Clamp01(settled));
        return isThere && settled >= 1;
    }

    /// <summary>Plays the effects of a fall, which are stronger the higher the entity falls from.</summary>
    private void PlayEffects(float time, float height, Vector3 pivot)
    {
        var frame = TimedEvent.ClockDelta;
        if (PoundEffect is not null && time >= FallTime && time - FallTime < frame)
        {
            var drop = (height - pivot.Y) / (1 - Fall.EvaluateL0(time)) * 2;
            if (drop > LeastDrop)
                PoundEffect.InvokeAt(pivot + Vector3.UnitY * 0.5f, MathF.Min(1, drop));
        }
        if (BeginVertical is not null && time >= TurnTime && time - TurnTime < frame)
            BeginVertical.InvokeAt(pivot, 1);
    }

    private void Place(Vector3 position, Quaternion rotation)
    {
        Entity!.Transform.Position = position;
        Entity.Transform.Rotation = rotation;
    }
}
