namespace Kelmora.WorldLogic;

/// <summary>A question about the world, as others can ask it.</summary>
[StandIn]
public abstract class WorldCondition : Asset
{
    public virtual bool GetResult(World world) => false;
}
