namespace Kelmora.Engine.Collision;

/// <summary>Finds live colliders by rays and spheres. A mask selects their layers (<c>1 &lt;&lt; layer</c>).</summary>
public static class Colliders
{
    // Each box in the tree is this much larger than its shape, in world units, so that small movements don't change the
    // tree.
    private const float Margin = 0.25f;

    private static readonly BoundsTree Tree = new();
    private static readonly List<Collider> Live = [];
    private static readonly List<Collider> Stale = [];

    /// <summary>Finds the nearest collider that a ray hits. Returns false when there is none.</summary>
    public static bool Raycast(Ray ray, int layerMask, out RayHit hit, float maxDistance = float.MaxValue)
    {
        hit = default;
        return RaycastAll(ray, layerMask, new Span<RayHit>(ref hit), maxDistance) > 0;
    }

    /// <summary>
    /// Finds the colliders that a ray hits, the nearest first. Returns their number, which is at most the length of
    /// <paramref name="hits"/>.
    /// </summary>
    public static int RaycastAll(Ray ray, int layerMask, Span<RayHit> hits, float maxDistance = float.MaxValue)
    {
        if (hits.IsEmpty)
            return 0;
        PlaceStale();
        var count = 0;
        var walk = Tree.Along(ray.Origin, ray.Direction);
        while (walk.Next(maxDistance))
        {
            var collider = Live[walk.Item];
            if ((1 << collider.SceneObject.Layer & layerMask) == 0 || !collider.Hit(ray, maxDistance, out var distance))
                continue;
            if (count < hits.Length)
                count++;
            else if (distance >= hits[count - 1].Distance)
                continue;
            var at = count - 1;
            for (; at > 0 && hits[at - 1].Distance > distance; at--)
                hits[at] = hits[at - 1];
            hits[at] = new RayHit(collider, distance, ray.At(distance));
            if (count == hits.Length)
                maxDistance = hits[count - 1].Distance;
        }
        return count;
    }

    /// <summary>
    /// Finds the colliders that reach into a sphere, in any order. Returns their number, which is at most the length of
    /// <paramref name="found"/>.
    /// </summary>
    public static int OverlapSphere(Vector3 centre, float radius, int layerMask, Span<Collider?> found)
    {
        PlaceStale();
        var count = 0;
        var walk = Tree.Within(centre - new Vector3(radius), centre + new Vector3(radius));
        while (count < found.Length && walk.Next())
        {
            var collider = Live[walk.Item];
            if ((1 << collider.SceneObject.Layer & layerMask) != 0 && collider.Touches(centre, radius))
                found[count++] = collider;
        }
        return count;
    }

    internal static void Join(Collider collider)
    {
        collider.Index = Live.Count;
        Live.Add(collider);
        MarkStale(collider);
    }

    internal static void Leave(Collider collider)
    {
        if (collider.Index < 0)
            return;
        if (collider.Leaf >= 0)
            Tree.Remove(collider.Leaf);
        if (collider.IsStale)
            Stale.Remove(collider);
        var last = Live[^1];
        last.Index = collider.Index;
        Live[last.Index] = last;
        if (last.Leaf >= 0 && last != collider)
            Tree.Renumber(last.Leaf, last.Index);
        Live.RemoveAt(Live.Count - 1);
        collider.Index = -1;
        collider.Leaf = -1;
        collider.IsStale = false;
    }

    internal static void MarkStale(Collider collider)
    {
        collider.IsStale = true;
        Stale.Add(collider);
    }

    private static void PlaceStale()
    {
        if (Stale.Count == 0)
            return;
        foreach (var collider in Stale)
        {
            collider.IsStale = false;
            var bounds = collider.Place();
            Vector3 min = bounds.Min, max = bounds.Max;
            if (collider.Leaf >= 0)
            {
                if (Tree.Contains(collider.Leaf, min, max))
                    continue;
                Tree.Remove(collider.Leaf);
                collider.Leaf = -1;
            }
            // A box with infinite or undefined corners would spoil all boxes above it in the tree.
            var sum = min + max;
            if (float.IsFinite(sum.X + sum.Y + sum.Z))
                collider.Leaf = Tree.Add(min - new Vector3(Margin), max + new Vector3(Margin), collider.Index);
        }
        Stale.Clear();
    }
}
