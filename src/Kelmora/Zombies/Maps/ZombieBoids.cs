/*
 * Computes the force that steers one zombie within the crowd. GetBoidsForce has Weigh sum up the
 * neighbours from the map's buckets, then adds a pull toward their middle, made by Seek, and
 * blends in a push away from those too close. The zombie's own place comes from its record, but
 * the neighbours' places come from the map's X and Z, so the two have to agree. Nothing is written
 * here.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Kelmora.Zombies;

/// <summary>Keeps a crowd loose: each zombie moves away from close neighbours and toward the middle of its group.</summary>
public readonly struct ZombieBoids(ZMapSystem.ZombiesMapData zombieMap, NativeList<ZombieData> zombies)
{
    private const float SeekSpeed = 2;
    private const float SeekForce = 1;

    /// <param name="baseForce">Where the zombie wants to go.</param>
    /// <param name="radius">Zombies within this distance belong to the group.</param>
    /// <param name="separation">Zombies within this distance are too close.</param>
    public Vector2 GetBoidsForce(
        int index, Vector2 baseForce, float radius, float separation, float separateForce, float cluster)
    {
        var position = zombies[index].Position;
        var p = new Vector2(position.X, position.Z);
        var sum = Weigh(p, radius, separation);

        // The zombie itself was counted with the others.
        var count = sum.Count - 1;
        var force = baseForce;
        // Subtracting p takes the zombie's own position out of the sum: at x = 10, with others at
        // 11 and 13, (34 - 10) / 2 gives 12. A count of 0 would divide by zero.
        if (count > 0)
            force += Seek(p, baseForce, (sum.Centre - p) / count, SeekSpeed, SeekForce) * cluster;
        if (sum.Weight <= 1e-5f)
            return force;
        var share = sum.Weight < 1 ? sum.Weight * separateForce : separateForce;
        var away = sum.Away / MathF.Max(sum.Weight, 1);
        // Push and force are mixed as share to 1, with the larger factor scaled down to 1. A
        // weight of 0.5 and a separateForce of 4 make share 2, so the force is halved; a
        // separateForce of 1 makes it 0.5, so the push is halved instead.
        return share > 1 ? away + force / share : away * share + force;
    }

    public static Vector2 Seek(Vector2 from, Vector2 velocity, Vector2 target, float maxSpeed, float maxForce)
    {
        var to = target - from;
        var length2 = to.LengthSquared();
        // At the target itself there is no direction to divide out, so the wanted velocity is zero
        // and the result works against the present one.
        var wanted = length2 <= 1.1754944e-38f ? default : to / MathF.Sqrt(length2) * maxSpeed;
        return Limit(wanted - velocity, maxForce);
    }

    public static Vector2 Limit(Vector2 vector, float magnitude) =>
        vector.LengthSquared() > magnitude * magnitude ? vector / vector.Length() * magnitude : vector;

    // Weighs eight neighbours at a time, in the same order on every machine.
    private Sum Weigh(Vector2 p, float radius, float separation)
    {
        Vector256<float> px = Vector256.Create(p.X), pz = Vector256.Create(p.Y);
        Vector256<float> radius2 = Vector256.Create(radius * radius), separation2 = Vector256.Create(separation * separation);
        Vector256<float> count = default, centreX = default, centreZ = default, weight = default, awayX = default, awayZ = default;
        // Growing the map replaces these arrays, so no zombie may be filed while the loop runs.
        ref var xs = ref MemoryMarshal.GetArrayDataReference(zombieMap.X);
        ref var zs = ref MemoryMarshal.GetArrayDataReference(zombieMap.Z);
        int minX = ZMapSystem.ZombiesMapData.GetBucketCoordinate(p.X - radius), maxX = ZMapSystem.ZombiesMapData.GetBucketCoordinate(p.X + radius);
        int minZ = ZMapSystem.ZombiesMapData.GetBucketCoordinate(p.Y - radius), maxZ = ZMapSystem.ZombiesMapData.GetBucketCoordinate(p.Y + radius);
        for (var bz = minZ; bz <= maxZ; bz++)
            for (var bx = minX; bx <= maxX; bx++)
                for (var run = zombieMap.GetFirstRun(ZMapSystem.ZombiesMapData.GetBucket(bx, bz)); run != 0; run = zombieMap.GetNextRun(run))
                {
                    // One load reads exactly one run, so RunLength has to match the eight floats
                    // of the vector.
                    var x = Vector256.LoadUnsafe(ref xs, (nuint)(run * ZMapSystem.ZombiesMapData.RunLength));
                    var z = Vector256.LoadUnsafe(ref zs, (nuint)(run * ZMapSystem.ZombiesMapData.RunLength));
                    Vector256<float> dx = px - x, dz = pz - z;
                    var distance2 = dx * dx + dz * dz;
                    // Free slots hold NaN, which is never near.
                    var isNear = Vector256.LessThan(distance2, radius2);
                    count += isNear & Vector256<float>.One;
                    centreX += isNear & x;
                    centreZ += isNear & z;
                    // Leaving out distance 0 skips the zombie itself, and avoids a division by
                    // zero below.
                    var isClose = Vector256.LessThan(distance2, separation2) & Vector256.GreaterThan(distance2, Vector256<float>.Zero);
                    // A lane that is set reads as NaN, which never equals zero, so this skips a
                    // run only when no lane is close.
                    if (isClose == Vector256<float>.Zero)
                        continue;
                    // Falls from 1 to 0 at the edge of separation: half that distance gives 0.75.
                    // Dividing by the distance below makes the push a unit direction times this.
                    var close = Vector256<float>.One - distance2 / separation2;
                    var push = close / Vector256.Sqrt(distance2);
                    weight += isClose & close;
                    awayX += isClose & (dx * push);
                    awayZ += isClose & (dz * push);
                }
        return new Sum(Add(count), new Vector2(Add(centreX), Add(centreZ)), Add(weight), new Vector2(Add(awayX), Add(awayZ)));
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Add(Vector256<float> values)
    {
        var halves = values.GetLower() + values.GetUpper();
        // Rounding depends on the order of additions, so the brackets matter.
        return halves[0] + halves[1] + (halves[2] + halves[3]);
    }

    /// <summary>
    /// Centre is a sum of positions, not yet a mean, and like Count it includes the zombie itself.
    /// </summary>
    private readonly record struct Sum(float Count, Vector2 Centre, float Weight, Vector2 Away);
}
