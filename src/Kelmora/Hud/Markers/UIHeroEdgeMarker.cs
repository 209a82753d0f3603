namespace Kelmora.Hud;

/// <summary>Tells where the hero is while the camera looks elsewhere.</summary>
[StandIn]
public class UIHeroEdgeMarker : UIPlayComponent
{
    public MonoEntity? Tracking { get; protected set; }

    public virtual void SetEntity(MonoEntity? entity) => Tracking = entity;
}
