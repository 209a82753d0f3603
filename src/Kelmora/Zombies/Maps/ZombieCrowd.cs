using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Kelmora.Zombies;

/// <summary>Gives every body room, large kinds more: zombies do not walk into each other, and those that overlap are moved apart.</summary>
public readonly struct ZombieCrowd(ZSystem registry, ZMapSystem.ZombiesMapData zombieMap)
{
    private const int MostNeighbours = 32;
    private const int Nobody = -1;
    private const float Tolerance = 0.001f;

    // The least gain toward the goal, in squared distance, for which a zombie leaves its place in a press. The first small step round
    // another zombie gains next to nothing.
    private const float LeastGain = 0.00001f;

    // How sharply a zombie turns aside that would run straight into another one.
    private const float Dodge = 0.35f;

    private readonly NativeList<ZombieData> _zombies = registry.Zombies;
    private readonly float _largest = registry.LargestBody;

    /// <summary>Where a zombie gets to that wants to make a step: round the others, or nowhere.</summary>
    /// <param name="goal">Where the zombie is going in the end. In a press it leaves its place only for one that is nearer to the
    /// goal.</param>
    public Vector2 MakeWay(int index, Vector2 from, Vector2 to, Vector2 goal) =>
        Find(index, to, 0, default, mayShove: true) > 0 ? GoRound(index, from, to, goal) : to;

    /// <summary>Whether another zombie stands where this one would.</summary>
    public bool IsTaken(int index, Vector2 place) => Find(index, place, 0, default) > 0;

    /// <summary>Whether a zombie stands where there has to be room for one more, of that half width.</summary>
    public bool IsTaken(float body, Vector2 place) => Find(Nobody, body, place, 0, default, mayShove: false) > 0;

    /// <summary>The way out of other bodies; zero for a zombie that has room.</summary>
    public Vector2 GetPush(int index, Vector2 position) => IsTaken(index, position) ? GetOut(index, position) : default;

    [SkipLocalsInit]
    private Vector2 GoRound(int index, Vector2 from, Vector2 to, Vector2 goal)
    {
        Span<Neighbour> near = stackalloc Neighbour[MostNeighbours];
        near = near[..Find(index, to, _largest, near, mayShove: true)];
        var isPressed = false;
        var place = to;
        foreach (ref readonly var other in near)
        {
            // A zombie that is too close already may stay, but comes no closer.
            var room = MathF.Min(other.Room, Vector2.Distance(from, other.Position));
            var away = place - other.Position;
            if (away.LengthSquared() >= room * room)
                continue;
            isPressed |= _zombies[other.Index].HasFlag(ZombieFlags.Attacking);
            var back = from - other.Position;
            var length = away.Length();
            if (length < Tolerance || Vector2.Dot(away, back) > 0.98f * length * back.Length())
                away = back.LengthSquared() > Tolerance * Tolerance ? Turn(back, Dodge * Vector2.Distance(from, to) / other.Room) : GetSide(index);
            place = other.Position + away / away.Length() * room;
        }
        if (place == to)
            return to;
        foreach (ref readonly var other in near)
        {
            var room = MathF.Min(other.Room, Vector2.Distance(from, other.Position)) - Tolerance;
            if (Vector2.DistanceSquared(place, other.Position) < room * room)
                return from;
        }
        return isPressed && Vector2.DistanceSquared(place, goal) >= Vector2.DistanceSquared(from, goal) - LeastGain ? from : place;
    }

    [SkipLocalsInit]
    private Vector2 GetOut(int index, Vector2 position)
    {
        Span<Neighbour> near = stackalloc Neighbour[MostNeighbours];
        var push = Vector2.Zero;
        foreach (ref readonly var other in near[..Find(index, position, 0, near)])
        {
            var away = position - other.Position;
            var length = away.Length();
            push += (length > Tolerance ? away / length : GetSide(index)) * (other.Room - length) / 2;
        }
        return push;
    }

    /// <summary>
    /// Finds the zombies that are closer than the bodies allow, plus a distance. With an empty span, returns 1 if there is any.
    /// </summary>
    /// <param name="mayShove">True to leave out zombies that only stand about, if this one attacks: it pushes them aside.</param>
    private int Find(int index, Vector2 place, float more, Span<Neighbour> found, bool mayShove = false) =>
        Find(index, registry.GetBody(_zombies[index]), place, more, found, mayShove && _zombies[index].HasFlag(ZombieFlags.Attacking));

    private int Find(int index, float own, Vector2 place, float more, Span<Neighbour> found, bool mayShove)
    {
        var radius = own + _largest + more;
        Vector256<float> px = Vector256.Create(place.X), pz = Vector256.Create(place.Y);
        var radius2 = Vector256.Create(radius * radius);
        var count = 0;
        int minX = ZMapSystem.ZombiesMapData.GetBucketCoordinate(place.X - radius), maxX = ZMapSystem.ZombiesMapData.GetBucketCoordinate(place.X + radius);
        int minZ = ZMapSystem.ZombiesMapData.GetBucketCoordinate(place.Y - radius), maxZ = ZMapSystem.ZombiesMapData.GetBucketCoordinate(place.Y + radius);
        for (var bz = minZ; bz <= maxZ; bz++)
            for (var bx = minX; bx <= maxX; bx++)
                for (var run = zombieMap.GetFirstRun(ZMapSystem.ZombiesMapData.GetBucket(bx, bz)); run != 0; run = zombieMap.GetNextRun(run))
                {
                    var first = run * ZMapSystem.ZombiesMapData.RunLength;
                    Vector256<float> dx = Vector256.Create<float>(zombieMap.X.AsSpan(first)) - px, dz = Vector256.Create<float>(zombieMap.Z.AsSpan(first)) - pz;
                    for (var bits = Vector256.LessThan(dx * dx + dz * dz, radius2).ExtractMostSignificantBits(); bits != 0; bits &= bits - 1)
                    {
                        var slot = first + BitOperations.TrailingZeroCount(bits);
                        var other = zombieMap.Indices[slot];
                        if (other == index || mayShove && !_zombies[other].HasFlag(ZombieFlags.Attacking))
                            continue;
                        var position = new Vector2(zombieMap.X[slot], zombieMap.Z[slot]);
                        var room = own + registry.GetBody(_zombies[other]);
                        var reach = room + more - Tolerance;
                        if (Vector2.DistanceSquared(position, place) >= reach * reach)
                            continue;
                        if (found.IsEmpty)
                            return 1;
                        found[count++] = new Neighbour(other, position, room);
                        if (count == found.Length)
                            return count;
                    }
                }
        return count;
    }

    private static Vector2 Turn(Vector2 vector, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new Vector2(vector.X * cos - vector.Y * sin, vector.X * sin + vector.Y * cos);
    }

    /// <summary>The direction in which a zombie steps aside. Two zombies on one spot get different ones.</summary>
    private static Vector2 GetSide(int index)
    {
        var (sin, cos) = MathF.SinCos(index * 2.4f);
        return new Vector2(cos, sin);
    }

    /// <param name="Room">The distance between the two middles when the bodies touch.</param>
    private readonly record struct Neighbour(int Index, Vector2 Position, float Room);
}
