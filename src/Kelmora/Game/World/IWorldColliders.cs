namespace Kelmora;

/// <summary>What stands on the land, for rays. There may be none: then only the ground is hit.</summary>
public interface IWorldColliders
{
    /// <summary>The nearest collider of the layers along the ray.</summary>
    bool Raycast(Ray ray, int layerMask, out float distance);
}
