namespace Kelmora;

/// <summary>An entity whose hit points can be raised and lowered.</summary>
public interface IEntityDeltaHitPoints
{
    void DeltaHitPoints(int amount);
}
