namespace Kelmora.Hud;

/// <summary>Icons that stand over things of the world.</summary>
[StandIn]
public class UIEntityIcons : Component
{
    /// <summary>An icon that follows an entity until it is removed; none when there is no such icon.</summary>
    public virtual Component? RequireEntitySprite(MonoEntity entity, string icon) => null;

    public virtual void RemoveEntitySprite(Component icon) { }
}
