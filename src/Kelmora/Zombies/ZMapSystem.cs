namespace Kelmora.Zombies;

/// <summary>Where each zombie is.</summary>
[StandIn]
public class ZMapSystem : SystemBase
{
    /// <summary>Draws the horde toward a place, once.</summary>
    public virtual void AppendInfluenceEventLure(Vector3 position, Vector2 bias, float toCtr, float range) { }
}
