namespace Kelmora.Missions;

/// <summary>Lies on the ground and is picked up by who walks over it.</summary>
public interface ICollectable
{
    void PerformPickup(MonoEntity source);
}
