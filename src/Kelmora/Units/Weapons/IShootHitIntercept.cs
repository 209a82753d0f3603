namespace Kelmora.Units;

/// <summary>A shooter that may test the way of its shots itself, and is told of every hit.</summary>
public interface IShootHitIntercept
{
    /// <summary>Tests a stretch of a shot's way; false when the shooter finds nothing there.</summary>
    bool InterceptRaycast(ShootEffect effect, int index, Ray ray, out ShootHit hit);

    /// <summary>Called for every hit, so that the shooter can damage the target.</summary>
    void InterceptHit(ShootEffect effect, int index, in ShootHit hit);
}
