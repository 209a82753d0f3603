namespace Kelmora.Zombies;

/// <summary>What the horde may attack.</summary>
[StandIn]
public class ZTargetSystem : SystemBase;
