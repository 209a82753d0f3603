namespace Kelmora.Zombies;

/// <summary>Lets a zombie stand and do nothing by itself.</summary>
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
