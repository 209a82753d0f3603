/*
 * Holds nullable links to the other zombie systems; each stays null until something assigns it, so
 * readers must check.
 */
namespace Kelmora.Zombies;

/// <summary>Knows every zombie.</summary>
[StandIn]
public class ZSystem : SystemBase
{
    public ZTargetSystem? ZombieTargetSystem;
    public ZMapSystem? ZombieMapSystem;
    public ZMobSystem? ZombieMobSystem;
    public ZSpawnSystem? ZombieSpawnSystem;
    public ZDirectorSystem? ZombieDirectorSystem;
    public ZVisualsSystem? ZombieVisualsSystem;
}
