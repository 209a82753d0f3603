namespace Kelmora.Zombies;

/// <summary>Where each zombie is.</summary>
[StandIn]
public class ZMapSystem : SystemBase;
