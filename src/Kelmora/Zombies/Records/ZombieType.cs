using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Zombies;

/// <summary>A kind of zombie: its numbers, and what it leaves behind.</summary>
public class ZombieType : EntityType
{
    public ResourceSet IncomeOnDeath;
    public AudioClipBundle? DeathSound;

    public ZombieConfiguration Configuration = new()
    {
        WalkSpeed = 0.3f, Speed = 1.5f, Behaviours = (ZombieBehaviourFlags)255, HPBase = 3,
    };
}
