namespace Kelmora.Hud;

/// <summary>How well somebody is.</summary>
[StandIn]
public class UIHPPanel : UIPlayComponent
{
    [NotAuthored] public MonoEntity? Entity;

    public virtual void Begin(MonoEntity? entity) => Entity = entity;
}
