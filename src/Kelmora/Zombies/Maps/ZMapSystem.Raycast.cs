/*
 * Casts a ray against the living zombies filed in ZombieMap. Raycast follows the ray over the
 * ground one column of cells at a time, along the axis on which it moves faster, and looks up the
 * cells that it crosses in each column. A candidate is tested either as an upright capsule, by
 * RayCapsule, or by its sideways distance on the ground. The nearest one in the first column with
 * a hit wins. Distances count in lengths of the ray's direction, and RayCapsule needs that length
 * to be 1.
 */
namespace Kelmora.Zombies;

// What a shot or a tap hits.
public partial class ZMapSystem
{
    private const int MostColumns = 10;
    private const float BodyHeight = 1.8f;

    /// <summary>Finds the first zombie that a ray hits, within 80 metres along its main direction.</summary>
    /// <param name="useY">True to test the whole body; false to take any zombie within a metre of the ray's line on the ground.</param>
    /// <param name="radius">The radius of a body.</param>
    public bool Raycast(Ray ray, out RaycastHit hit, float maxDistance = float.MaxValue, bool useY = true, float radius = 0.8f)
    {
        hit = new RaycastHit { ZombieId = ZSystem.InvalidZombieId, Distance = maxDistance };
        var from = new Vector2(ray.Origin.X, ray.Origin.Z);
        var along = new Vector2(ray.Direction.X, ray.Direction.Z);
        // A ray straight down hits no zombie.
        if (_registry is null || !(along.LengthSquared() > 1e-12f))
            return false;
        var aside = new Vector2(along.Y, -along.X) / along.Length();
        // Scaled so that a dot product gives a multiple of the ray's direction: with a ground
        // length of 0.5, a zombie 4 metres along gets 0.5 * 4 / 0.25 = 8.
        var step = useY ? along : along / along.LengthSquared();

        var isXMajor = MathF.Abs(step.X) > MathF.Abs(step.Y);
        var (major, minor) = isXMajor ? (step.X, step.Y) : (step.Y, step.X);
        var (fromMajor, fromMinor) = isXMajor ? (from.X, from.Y) : (from.Y, from.X);
        var direction = major < 0 ? -1 : 1;
        var margin = radius / (1 - Math.Min(MathF.Abs(minor), 0.99f));
        var column = (int)MathF.Floor(fromMajor / CellSize);
        var zombies = _registry.Zombies.AsSpan();
        for (var left = MostColumns; left > 0; left--, column += direction)
        {
            // The ray's minor coordinates at both edges of the column bound the cells to search.
            // Going backward, column 3 is entered at 32 and left at 24.
            var entered = GetMinor((column + 0.5f - 0.5f * direction) * CellSize);
            var leaves = GetMinor((column + 0.5f + 0.5f * direction) * CellSize);
            var first = (int)MathF.Floor((MathF.Min(entered, leaves) - margin) / CellSize);
            var last = (int)MathF.Floor((MathF.Max(entered, leaves) + margin) / CellSize);
            for (var cell = first; cell <= last; cell++)
                foreach (var index in ZombieMap.GetValues(CellToCellId(isXMajor ? new Int2(column, cell) : new Int2(cell, column))))
                {
                    ref readonly var zombie = ref zombies[index];
                    if (zombie.IsDead)
                        continue;
                    float distance;
                    if (useY)
                    {
                        // These are the centres of the end spheres. With a radius of 0.8 the upper
                        // one lies 1 metre above the position, so the body ends at 1.8.
                        var top = zombie.Position + new Vector3(0, BodyHeight - radius, 0);
                        distance = RayCapsule(ray.Origin, ray.Direction, zombie.Position, top, radius);
                    }
                    else
                    {
                        var to = new Vector2(zombie.Position.X, zombie.Position.Z) - from;
                        if (MathF.Abs(Vector2.Dot(to, aside)) > 1)
                            continue;
                        distance = Vector2.Dot(to, step);
                    }
                    // A miss (-1) and a zombie behind the origin fail the first test; the second
                    // keeps the nearest so far, within maxDistance.
                    if (distance >= 0 && distance <= hit.Distance)
                    {
                        hit.ZombieId = _registry.PackZombieId(index);
                        hit.Distance = distance;
                    }
                }
            if (hit.ZombieId != ZSystem.InvalidZombieId)
            {
                hit.HitPosition = ray.Origin + ray.Direction * hit.Distance;
                return true;
            }
        }
        return false;

        float GetMinor(float at) => fromMinor + (at - fromMajor) * minor / major;
    }

    /// <summary>The distance along a ray to a capsule; -1 when the ray misses it.</summary>
    public static float RayCapsule(Vector3 ro, Vector3 rd, Vector3 pa, Vector3 pb, float r)
    {
        Vector3 ba = pb - pa, oa = ro - pa;
        float baba = Vector3.Dot(ba, ba), bard = Vector3.Dot(ba, rd), baoa = Vector3.Dot(ba, oa);
        float rdoa = Vector3.Dot(rd, oa), oaoa = Vector3.Dot(oa, oa);
        var k2 = baba - bard * bard;
        var k1 = baba * rdoa - baoa * bard;
        var k0 = baba * oaoa - baoa * baoa - r * r * baba;
        var h = k1 * k1 - k2 * k0;
        if (h < 0)
            return -1;
        // The nearer root for the endless cylinder. From 5 metres away, square to the axis and
        // with r = 0.8, k1 is -5, k2 is 1 and h is 0.64, so t = 4.2.
        var t = (-k1 - MathF.Sqrt(h)) / k2;
        var y = baoa + t * bard;
        if (y > 0 && y < baba)
            return t;
        // Beyond the ends of the axis only the sphere at that end can be hit.
        var oc = y <= 0 ? oa : ro - pb;
        var b = Vector3.Dot(rd, oc);
        h = b * b - (Vector3.Dot(oc, oc) - r * r);
        return h > 0 ? -b - MathF.Sqrt(h) : -1;
    }
}
