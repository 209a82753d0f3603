namespace Kelmora.Zombies;

/// <summary>Sends a zombie straight back to the behaviour that it was created with.</summary>
public class ZB_RevertToDefault : ZombieBehaviourSystem
{
    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        if (enable)
            ZombieSystem?.SetBehaviour(index, ref zombie, zombie.DefaultBehaviourId);
    }
}
