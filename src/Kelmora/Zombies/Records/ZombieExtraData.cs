namespace Kelmora.Zombies;

/// <summary>What is seldom asked of a zombie.</summary>
public struct ZombieExtraData
{
    /// <summary>Where it was put, before the ground was asked.</summary>
    public Vector3 SpawnLocation;
}
