using Kelmora.Foundation;

namespace Kelmora.Bases;

/// <summary>
/// Turns the joints of a turret so that its barrel points in a direction. Several joints with the same axis share the turn.
/// </summary>
/// <remarks>
/// All copies of a template share one helper, so it holds no joints, only their indices in the two lists of joints that each
/// copy passes in.
/// </remarks>
public sealed class RigidAimHelper
{
    private const float Tiny = 1e-15f;

    private static readonly List<Transform> Scratch = [];

    private readonly List<BakedPivot> _bakedPivots = [];
    private readonly List<BakedRotation> _yawRotations = [];
    private readonly List<BakedRotation> _pitchRotations = [];
    private Quaternion[] _targets = [];

    /// <param name="Address">The index of the joint in the list of yaw joints followed by the pitch joints.</param>
    /// <param name="LocalOrientation">The rotation of the joint at rest.</param>
    private readonly record struct BakedPivot(int Address, Quaternion LocalOrientation);

    /// <param name="RotationAxis">The axis that the joint turns about, in the space of its parent.</param>
    private readonly record struct BakedRotation(int PivotId, Vector3 RotationAxis);

    public void BakePivots(Transform root, ReadOnlySpan<Transform> yawPivots, ReadOnlySpan<Transform> pitchPivots)
    {
        _bakedPivots.Clear();
        Scratch.Clear();
        Bake(root, yawPivots, Vector3.UnitY, _yawRotations);
        Bake(root, pitchPivots, Vector3.UnitX, _pitchRotations);
        foreach (var pivot in Scratch)
        {
            var yaw = yawPivots.IndexOf(pivot);
            _bakedPivots.Add(new(yaw >= 0 ? yaw : yawPivots.Length + pitchPivots.IndexOf(pivot), pivot.LocalRotation));
        }
        _targets = new Quaternion[_bakedPivots.Count];
        Scratch.Clear();
    }

    /// <param name="look">The direction to look in, in the turret's own space.</param>
    /// <param name="amount">How much of the way to turn, 0 to 1.</param>
    public void ApplyLook(Transform[] yawPivots, Transform[] pitchPivots, Vector3 look, float amount)
    {
        if (_bakedPivots.Count == 0)
        {
            Log.Error($"Baked Pivots unavailable for {this}");
            return;
        }
        var ground = new Vector2(look.X, look.Z).Length();
        var yaw = ground < Tiny ? 0 : MathF.Acos(Math.Clamp(look.Z / ground, -1, 1)) * (look.X >= 0 ? 1 : -1);
        var pitch = MathF.Asin(Math.Clamp(look.Y, -1, 1));
        for (var i = 0; i < _targets.Length; i++)
            _targets[i] = _bakedPivots[i].LocalOrientation;
        Turn(_pitchRotations, pitchPivots, -pitch);
        Turn(_yawRotations, yawPivots, yaw);
        for (var i = 0; i < _targets.Length; i++)
        {
            var pivot = GetPivot(_bakedPivots[i].Address, yawPivots, pitchPivots);
            pivot.LocalRotation = Quaternion.Slerp(pivot.LocalRotation, _targets[i], Scalar.Clamp01(amount));
        }
    }

    public static Transform GetPivot(int address, Transform[] yawPivots, Transform[] pitchPivots) =>
        address < yawPivots.Length ? yawPivots[address] : pitchPivots[address - yawPivots.Length];

    private static void Bake(Transform root, ReadOnlySpan<Transform> pivots, Vector3 axis, List<BakedRotation> rotations)
    {
        rotations.Clear();
        foreach (var pivot in pivots)
        {
            var id = Scratch.IndexOf(pivot);
            if (id < 0)
            {
                id = Scratch.Count;
                Scratch.Add(pivot);
            }
            rotations.Add(new(id, (pivot.Parent ?? root).DirectionToLocal(root.DirectionToWorld(axis))));
        }
    }

    private void Turn(List<BakedRotation> rotations, Transform[] pivots, float radians)
    {
        var sharing = 0;
        foreach (var pivot in pivots)
            if (pivot.SceneObject.IsLive)
                sharing++;
        if (sharing > 1)
            radians /= sharing;
        // A full turn makes no difference, so only the rest is used.
        radians -= MathF.Round(radians / MathF.Tau) * MathF.Tau;
        foreach (var (id, axis) in rotations)
            _targets[id] = Quaternion.CreateFromAxisAngle(axis, radians) * _targets[id];
    }
}
