namespace Kelmora.Zombies;

/// <summary>What the horde may attack.</summary>
public class ZTargetSystem : SystemBase;
