namespace Kelmora.Terrain;

/// <summary>A size of walker: how far its middle keeps from what blocks the way.</summary>
public readonly record struct NavAgent(float Radius)
{
    public static NavAgent Human { get; } = new(0.4f);
    public static NavAgent Zombie { get; } = new(0.5f);

    /// <summary>0 is human, 1 a zombie.</summary>
    public static NavAgent ById(int id) => id == 1 ? Zombie : Human;
}
