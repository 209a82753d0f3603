namespace Kelmora.Zombies;

/// <summary>Mobs that gather for an event.</summary>
public class ZMobSystem : SystemBase;
