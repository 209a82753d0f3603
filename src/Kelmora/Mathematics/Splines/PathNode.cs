namespace Kelmora.Mathematics;

/// <summary>A point of a path that refers to the points after it.</summary>
public class PathNode : Component
{
    public static bool AllowAutoLinkDuplicate = true;

    public int IdCache = -1;
    public List<PathNode>? NextNodes;

    /// <summary>A hash of the position, the rotation and the number of links.</summary>
    public override int GetHashCode()
    {
        var position = Transform.Position;
        var rotation = Transform.Rotation;
        var rotationHash = Hash(rotation.X, rotation.Y, rotation.Z) ^ (rotation.W.GetHashCode() >> 1);
        return unchecked(Hash(position.X, position.Y, position.Z) + rotationHash + (NextNodes?.Count ?? 0));

        static int Hash(float x, float y, float z) => x.GetHashCode() ^ (y.GetHashCode() << 2) ^ (z.GetHashCode() >> 2);
    }
}
