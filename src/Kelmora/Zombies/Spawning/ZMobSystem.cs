namespace Kelmora.Zombies;

/// <summary>Mobs that gather for an event.</summary>
[StandIn]
public class ZMobSystem : SystemBase;
