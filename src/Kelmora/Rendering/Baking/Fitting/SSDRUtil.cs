/*
 * Fits a rigid movement to pairs of points, matched by index. Kabsch takes the mean off both sets,
 * gathers how they vary together in a matrix, and turns a first guess step by step towards the
 * rotation in it. The translation comes last, because it depends on the rotation.
 */
namespace Kelmora.Rendering;

/// <summary>Finds the rotation and translation that bring one set of points nearest to another.</summary>
public static class SSDRUtil
{
    private const int MostSteps = 9;

    /// <summary>
    /// Applying the result to a point of to brings it near its partner in from. The set from must
    /// not be empty, and to must be at least as long.
    /// </summary>
    public static RigidTransform Kabsch(ReadOnlySpan<Vector3> to, ReadOnlySpan<Vector3> from)
    {
        ComputeMeans(to, from, out var meanTo, out var meanFrom);
        TransposeMultSubtract(to, from, meanTo, meanFrom, out var x, out var y, out var z);
        var rotation = extractRotation(x, y, z);
        return new(rotation, meanFrom - rotation.Rotate(meanTo));
    }

    public static void ComputeMeans(ReadOnlySpan<Vector3> to, ReadOnlySpan<Vector3> from, out Vector3 meanTo, out Vector3 meanFrom)
    {
        (meanTo, meanFrom) = (default, default);
        for (var i = 0; i < from.Length; i++)
        {
            meanTo += to[i];
            meanFrom += from[i];
        }
        meanTo /= from.Length;
        meanFrom /= from.Length;
    }

    /// <summary>Computes the covariance matrix of two sets of points, as three columns.</summary>
    public static void TransposeMultSubtract(
        ReadOnlySpan<Vector3> to, ReadOnlySpan<Vector3> from, Vector3 meanTo, Vector3 meanFrom, out Vector3 x, out Vector3 y, out Vector3 z)
    {
        x = default;
        y = default;
        z = default;
        for (var i = 0; i < from.Length; i++)
        {
            var (a, b) = (to[i] - meanTo, from[i] - meanFrom);
            // Each column belongs to one axis of to. The points (1, 0, 0) and (-1, 0, 0), paired
            // with (0, 1, 0) and (0, -1, 0), give x = (0, 2, 0).
            x += a.X * b;
            y += a.Y * b;
            z += a.Z * b;
        }
    }

    /// <summary>The rotation in a matrix that may also scale.</summary>
    public static Quaternion extractRotation(Vector3 a0, Vector3 a1, Vector3 a2)
    {
        // Points in a plane can leave a column empty. The cross product of the other two stands in
        // for it.
        if (a0.LengthSquared() <= float.Epsilon)
            a0 = Vector3.Cross(a1, a2);
        if (a1.LengthSquared() <= float.Epsilon)
            a1 = Vector3.Cross(a2, a0);
        if (a2.LengthSquared() <= float.Epsilon)
            a2 = Vector3.Cross(a0, a1);
        var q = Turn.Look(a2, a1);
        for (var step = 0; step < MostSteps; step++)
        {
            var (r0, r1, r2) = (q.Rotate(Vector3.UnitX), q.Rotate(Vector3.UnitY), q.Rotate(Vector3.UnitZ));
            // The cross products give the axis that turns q towards the columns. Dividing by the
            // dot products removes the scale, and the small number avoids a division by zero.
            // Evenly scaled columns that are 0.3 radians away give a first step of about 0.2.
            var turn = (Vector3.Cross(r0, a0) + Vector3.Cross(r1, a1) + Vector3.Cross(r2, a2))
                / (MathF.Abs(Vector3.Dot(r0, a0) + Vector3.Dot(r1, a1) + Vector3.Dot(r2, a2)) + 1e-9f);
            var angle = turn.Length();
            // Close enough, and dividing by such an angle below would give no usable axis.
            if (angle < 1e-11f)
                break;
            q = Quaternion.Normalize(Quaternion.CreateFromAxisAngle(turn / angle, angle) * q);
        }
        return q;
    }
}
