namespace Kelmora.Input;

/// <summary>Taps a thing in the world when the gesture begins.</summary>
public class UXEntityTapInteraction : UXGameInteraction
{
    private readonly TapOverrides<Action<UXEntityTapInteraction, Performance>> _tapOverrides = new();

    public override bool CanInteract(UXGameInteractionDispatcher.Instance? instance)
    {
        if (instance?.Entity is not { } entity || !entity.IsAlive())
            return false;
        if (GetTapOverride(entity.Transform) is not null || entity is IEntityOrderOnClick)
            return true;
        return entity is IEntityTappable
            && (entity is not IEntityTappableCondition condition || condition.GetTappableScore(GameDispatcher!, instance.Performance) > 0);
    }

    public override bool OnBegin(Performance performance)
    {
        if (GameDispatcher?.GetInstanceData(performance) is not { Entity: { } entity } instance || !entity.IsAlive())
            return false;
        PruneInvalidTapOverride();
        if (GetTapOverride(entity.Transform) is not { } callback)
            return SendTapEvent(instance);
        callback(this, performance);
        return true;
    }

    public bool SendTapEvent(UXGameInteractionDispatcher.Instance instance) => SendTapEvent(instance.Entity, instance.Performance);

    public bool SendTapEvent(Component? entity, Performance performance)
    {
        if (entity is IEntityOrderOnClick && GameDispatcher?.EntityOrder?.IssueCommandForEntity(entity) == true)
            return true;
        if (entity is not IEntityTappable tappable)
            return false;
        tappable.NotifyTapped(this, performance);
        return true;
    }

    public void RegisterOverride(Transform target, Action<UXEntityTapInteraction, Performance> callback, bool enable) =>
        _tapOverrides.Register(target, callback, enable);

    public Action<UXEntityTapInteraction, Performance>? GetTapOverride(Transform target) => _tapOverrides.Get(target);

    public void PruneInvalidTapOverride() => _tapOverrides.Prune();

    /// <summary>Describes a tap on a thing that code could wait for. It isn't used yet.</summary>
    public TapAwaiter AwaitTapEntity(Transform target, bool passthrough) => new(this, target, passthrough);

    public readonly record struct TapAwaiter(UXEntityTapInteraction Interaction, Transform Target, bool Passthrough);
}
