namespace Kelmora.Zombies;

/// <summary>Stands, and does nothing of its own accord.</summary>
public class ZB_Docile : ZombieBehaviourSystem
{
    public override void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        base.RegisterZombie(index, ref zombie, enable);
        if (!enable || ZombieSystem is null)
            return;
        ZombieSystem.GetVisualsInstance(index).PlayAnimation("Idle");
        ZombieSystem.RequireTargetLocationArray(index);
    }
}
