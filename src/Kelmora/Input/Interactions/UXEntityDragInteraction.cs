using Kelmora.Engine.Interface;
using Kelmora.Rendering;

namespace Kelmora.Input;

/// <summary>
/// Carries a thing, usually a turret, under the pointer. Everything on which it could be dropped pulses, and the
/// present target is highlighted. The thing itself decides what happens when it is dropped.
/// </summary>
public partial class UXEntityDragInteraction : UXGameInteraction
{
    private const float PulseRange = 50;
    private const float LeastReach = 1.5f;

    // The share of the pointer's speed that is left one second after the pointer has stopped.
    private const float KeptSpeed = 0.001f;

    private static readonly List<InterfaceHit> Controls = [];

    /// <summary>The layers above which a carried thing is held.</summary>
    public int HitLayer;

    /// <summary>The position of the carried thing relative to the point under the pointer.</summary>
    public Vector3 DragOffset = new(0, 2, 0);

    private readonly List<Instance> _dragInstances = [];

    /// <summary>The drags that are going on.</summary>
    public IReadOnlyList<Instance> Instances => _dragInstances;

    public virtual Instance? GetInstanceData(Performance performance)
    {
        foreach (var instance in _dragInstances)
            if (ReferenceEquals(instance.Performance, performance))
                return instance;
        return null;
    }

    public override bool CanInteract(UXGameInteractionDispatcher.Instance? instance) =>
        instance is { Entity: IEntityDraggable draggable } && instance.Entity.IsAlive() && draggable.IsDraggable(this, instance.Performance);

    public override bool OnBegin(Performance performance)
    {
        if (GameDispatcher?.GetInstanceData(performance) is not { } game)
            return false;
        var instance = new Instance(this, performance, game);
        _dragInstances.Add(instance);
        RegisterInteraction(instance, true);
        return true;
    }

    public override void OnUpdate(Performance performance)
    {
        if (GetInstanceData(performance) is not { } instance)
            return;
        if (performance.DownCount == 0 || !instance.Entity.IsAlive())
        {
            performance.SetInteraction(null, false);
            return;
        }
        if (IsBrokenOff(performance))
        {
            performance.SetInteraction(null, true);
            return;
        }
        instance.Feel(performance);
        Carry(instance.Entity, performance);
        if (FindDragTarget(performance.PositionCurrent, instance.Entity) is { } control)
            instance.SetTarget(control as Component);
        else if (instance.Entity is IEntityInteractor interactor)
            Aim(instance, interactor);
        else
            instance.SetTarget(null);
    }

    /// <summary>Ends the drag without dropping the thing on anything.</summary>
    public override void OnCancel(Performance performance)
    {
        if (GetInstanceData(performance) is not { } instance)
            return;
        instance.IsCanceled = true;
        instance.SetTarget(null);
        EndInteraction(instance);
    }

    public override void OnEnd(Performance performance)
    {
        if (GetInstanceData(performance) is not { } instance)
            return;
        if (instance.Target is IDragTarget target && instance.Target.IsAlive() && target.NotifyDragEnded(instance))
            instance.IsCanceled = true;
        EndInteraction(instance);
    }

    /// <summary>Where a carried thing should be while the pointer is at a place on the screen.</summary>
    public Vector3 GetDesiredPosition(Vector2 screenPos)
    {
        if (World is not { } world || CameraManager.FindMainCamera() is not { } main)
            return default;
        var ray = UXPlayDispatcher.GetSight(main, screenPos);
        if (!world.Raycast(ray, out var hit, HitLayer))
            return ray.At(PulseRange) + DragOffset;
        return hit.Position - ray.Direction + DragOffset;
    }

    /// <summary>Whether another button or another finger cancels the drag.</summary>
    private static bool IsBrokenOff(Performance performance) =>
        performance.IsMouse ? performance.OnState(1, PointerStates.Down) : performance.DownCount > 1;

    private void EndInteraction(Instance instance)
    {
        try { RegisterInteraction(instance, false); }
        finally { _dragInstances.Remove(instance); }
    }

    private void RegisterInteraction(Instance instance, bool enable)
    {
        var entity = instance.Entity;
        if (enable)
        {
            (entity as IEntityDraggable)?.NotifyBeingDragged(this, instance.Performance, true);
            if (entity is not IEntityInteractor interactor)
                return;
            using var filter = interactor.GetInteractableFilter();
            filter.GetAllInRange(entity!.Transform.Position, PulseRange, instance.AllInteractables);
            foreach (var other in instance.AllInteractables)
                World?.MonoEffects?.SetEntityPulsing(other, PulseModes.Available);
            return;
        }
        try
        {
            if (entity.IsAlive())
                (entity as IEntityDraggable)?.NotifyBeingDragged(this, instance.Performance, false);
        }
        finally
        {
            instance.SetTarget(null);
            foreach (var other in instance.AllInteractables)
                if (other.IsAlive())
                    World?.MonoEffects?.SetEntityPulsing(other, PulseModes.None);
            instance.AllInteractables.Clear();
        }
    }

    /// <summary>
    /// Moves a thing with the pointer. It follows a quick pointer at once, and settles to its height while the pointer
    /// rests.
    /// </summary>
    private void Carry(Component entity, Performance performance)
    {
        Vector3 goal = GetDesiredPosition(performance.PositionCurrent), way = goal - GetDesiredPosition(performance.PositionPrevious);
        var length = way.Length();
        var level = MathF.Pow(2, -length);
        var height = MathF.Pow(2, -(2 * length + 10 * Clock.FrameTime));
        var left = entity.Transform.Position + way - goal;
        entity.Transform.Position = goal + new Vector3(left.X * level, left.Y * height, left.Z * level);
    }

    /// <summary>
    /// The control under the pointer that accepts the thing. Of several, it is the one farthest behind.
    /// </summary>
    private static IDragTarget? FindDragTarget(Vector2 position, Component entity)
    {
        InterfaceRay.FindAll(position, Controls);
        IDragTarget? best = null;
        foreach (var hit in Controls)
            if (hit.Object?.GetAbove<IDragTarget>() is { } target && target.AcceptsEntity(entity))
                best = target;
        Controls.Clear();
        return best;
    }

    private static void Aim(Instance instance, IEntityInteractor interactor)
    {
        if (CameraManager.FindMainCamera() is not { } main)
            return;
        using var filter = interactor.GetInteractableFilter();
        (filter as IFilterExtras)?.SetParameters(default);
        var reach = instance.Velocity.Length() / (Engine.Devices.InputState.ScreenWidth + Engine.Devices.InputState.ScreenHeight) + LeastReach;
        var ray = UXPlayDispatcher.GetSight(main, instance.Performance.PositionCurrent);
        instance.SetTarget(filter.GetNearest(ray, instance.Entity!.Transform.Position, reach));
    }
}
