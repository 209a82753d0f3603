using Kelmora.Bases;

namespace Kelmora.WorldLogic;

/// <summary>Puts authored tags on the entity or base it belongs to, for as long as that is in the world.</summary>
public sealed class VariableBindingEntity : Component
{
    public string[] Variables = [];

    /// <summary>Whom it tags.</summary>
    public Component? Entity { get; private set; }

    /// <summary>Where its tags are now.</summary>
    public VariablesSystem? VariablesSystem { get; private set; }

    protected override void OnEnable()
    {
        Entity = (Component?)GetAbove<MonoEntity>() ?? GetAbove<BaseSegment>();
        Follow(true);
    }

    protected override void OnDisable() => Follow(false);

    private void Follow(bool enable)
    {
        switch (Entity)
        {
            case BaseSegment segment:
                segment.RegisterOnModeChanged(FollowMode, enable);
                break;
            case MonoEntity entity when enable:
                entity.OnContained += FollowContainer;
                break;
            case MonoEntity entity:
                entity.OnContained -= FollowContainer;
                break;
        }
    }

    private void FollowMode(BaseSegment segment, BaseSegment.Modes old, BaseSegment.Modes mode)
    {
        if (old == BaseSegment.Modes.None || mode == BaseSegment.Modes.None)
            MoveTo(mode == BaseSegment.Modes.None ? null : segment.World?.VariablesSystem);
    }

    private void FollowContainer(MonoEntity entity, IEntityContainer? old, IEntityContainer? container) =>
        MoveTo(container?.World?.VariablesSystem);

    private void MoveTo(VariablesSystem? store)
    {
        if (ReferenceEquals(store, VariablesSystem))
            return;
        VariablesSystem?.RemoveTags(Entity!, Variables, deregisterIfEmpty: true);
        VariablesSystem = store;
        store?.AddTags(Entity!, Variables);
    }
}
