using Kelmora.Bases;

namespace Kelmora.WorldLogic;

/// <summary>Adds tags to the entity or base to which it belongs, for as long as that is in the world.</summary>
public sealed class VariableBindingEntity : Component
{
    public string[] Variables = [];

    /// <summary>The entity or base that gets the tags.</summary>
    public Component? Entity { get; private set; }

    /// <summary>The system in which the tags are registered at the moment.</summary>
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
