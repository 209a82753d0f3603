namespace Kelmora.Bases;

/// <summary>One view of a base, with what stands in it.</summary>
[StandIn]
public class BaseSegmentStage : Component, IEntityContainer
{
    public World? World => Container?.World;
    public IEntityContainer? Container => SceneObject.Transform.Parent?.SceneObject.GetAbove<IEntityContainer>();
    public bool IsRegistered => Container is { IsRegistered: true };

    public virtual void RegisterEntity(MonoEntity entity, bool enable) => Container?.RegisterEntity(entity, enable);

    /// <summary>Makes this the view that its base shows.</summary>
    public virtual void RequireActive() { }
}
