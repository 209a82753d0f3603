namespace Kelmora.Hud;

/// <summary>Shows the panel of what is selected.</summary>
[StandIn]
public class GUICmdPanel : Component
{
    public Component? HeroEntity { get; protected set; }

    public virtual void SetActiveEntity(Component? entity) => HeroEntity = entity;
}
