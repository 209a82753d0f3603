namespace Kelmora.Terrain;

/// <summary>A box, turned with its object, that walkers go round while it is live.</summary>
public sealed class NavObstacle : Component
{
    [Authored]
    public Vector3 Centre { get; set; }

    [Authored]
    public Vector3 Size { get; set; } = Vector3.One;
}
