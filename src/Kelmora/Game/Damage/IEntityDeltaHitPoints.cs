namespace Kelmora;

/// <summary>Can be healed as well as hurt.</summary>
public interface IEntityDeltaHitPoints
{
    void DeltaHitPoints(int amount);
}
