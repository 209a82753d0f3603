namespace Kelmora.Zombies;

/// <summary>Data of a zombie that is seldom needed.</summary>
public struct ZombieExtraData
{
    /// <summary>Where the zombie was to be created, before it was put on the ground.</summary>
    public Vector3 SpawnLocation;
}
