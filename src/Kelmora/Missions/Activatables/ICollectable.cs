namespace Kelmora.Missions;

/// <summary>A thing on the ground that a soldier picks up by walking over it.</summary>
public interface ICollectable
{
    void PerformPickup(MonoEntity source);
}
