namespace Kelmora.Units;

/// <summary>Delivers the hits of a weapon. One live instance serves the whole world.</summary>
[StandIn]
public abstract class ShootEffect : Component
{
    public virtual void Initialise(World world) { }
}
