namespace Kelmora.Terrain;

/// <summary>A size of walker: how far its middle keeps from what blocks the way.</summary>
public readonly record struct NavAgent(float Radius)
{
    public static NavAgent Human { get; } = new(0.4f);

    /// <summary>What can be torn down does not turn the horde aside: it walks up to it and strikes.</summary>
    public static NavAgent Zombie { get; } = new(0.5f) { IgnoresObstacles = true };

    /// <summary>Somebody who also keeps out of <see cref="NavSurface.SetDangers"/>.</summary>
    public static NavAgent Wary { get; } = Human with { IsWary = true };

    /// <summary>Only the land itself stops it, no <see cref="NavObstacle"/> but those that stop everybody.</summary>
    public bool IgnoresObstacles { get; init; }

    public bool IsWary { get; init; }

    /// <summary>0 is human, 1 a zombie.</summary>
    public static NavAgent ById(int id) => id == 1 ? Zombie : Human;
}
