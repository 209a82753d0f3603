namespace Kelmora.Units;

/// <summary>Told by its model's animation in the moment of the shot and of the blow.</summary>
public interface IShootEvents
{
    void PerformShot();
    void PerformMelee();
}
