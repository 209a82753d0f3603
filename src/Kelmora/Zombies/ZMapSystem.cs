namespace Kelmora.Zombies;

/// <summary>Where each zombie is.</summary>
public class ZMapSystem : SystemBase;
