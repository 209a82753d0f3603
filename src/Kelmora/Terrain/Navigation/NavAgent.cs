namespace Kelmora.Terrain;

/// <summary>A kind of walker, by how far its middle keeps from what blocks the way, in metres.</summary>
public readonly record struct NavAgent(float Radius)
{
    public static NavAgent Human { get; } = new(0.4f);

    /// <summary>A zombie. It does not walk round things that can be torn down, but up to them, and strikes.</summary>
    public static NavAgent Zombie { get; } = new(0.5f) { IgnoresObstacles = true };

    /// <summary>A human who also keeps out of <see cref="NavSurface.SetDangers"/>.</summary>
    public static NavAgent Wary { get; } = Human with { IsWary = true };

    /// <summary>True when only the land stops the walker, and those of the <see cref="NavObstacle"/>s that stop zombies too.</summary>
    public bool IgnoresObstacles { get; init; }

    public bool IsWary { get; init; }

    /// <summary>The kind with an id: 0 is human, 1 a zombie.</summary>
    public static NavAgent ById(int id) => id == 1 ? Zombie : Human;
}
