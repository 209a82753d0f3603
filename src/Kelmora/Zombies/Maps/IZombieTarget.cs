namespace Kelmora.Zombies;

/// <summary>A target that zombies can strike.</summary>
public interface IZombieTarget
{
    /// <summary>
    /// Called after the horde's step once for each zombie that struck in it. The first call brings all the damage of the
    /// step, the others 0.
    /// </summary>
    void TakeDamage(int amount, int zombieIndex);
}
