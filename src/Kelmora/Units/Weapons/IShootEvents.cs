namespace Kelmora.Units;

/// <summary>A shooter that is told by its figure's animation when to fire and when to strike.</summary>
public interface IShootEvents
{
    void PerformShot();
    void PerformMelee();
}
