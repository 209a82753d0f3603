namespace Kelmora.Units;

/// <summary>Whoever fires: may test the way of the shots by itself, and hears of every hit.</summary>
public interface IShootHitIntercept
{
    /// <summary>False when this test finds nothing.</summary>
    bool InterceptRaycast(ShootEffect effect, int index, Ray ray, out ShootHit hit);

    /// <summary>The place to hurt the target.</summary>
    void InterceptHit(ShootEffect effect, int index, in ShootHit hit);
}
