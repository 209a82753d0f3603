namespace Kelmora.Units;

// The wheels stand on the land, turn and steer; the body of the vehicle lies on them.
public sealed partial class EVehicle
{
    private const float WheelEase = 20;
    private const float MostSuspension = 1;

    // The places on the ground below each wheel, in the vehicle's own space.
    private readonly List<Vector3> _wheelPlaces = [];

    private void PlaceWheels(World world, float steering)
    {
        if (Wheels.Count == 0 || world.TerrainSystem is not { } terrain)
            return;
        Span<float> heights = stackalloc float[Wheels.Count];
        float sum = 0, tiltX = 0, tiltZ = 0, widthX = 0, widthZ = 0;
        for (var i = 0; i < heights.Length; i++)
        {
            TurnWheel(Wheels[i], _wheelPlaces[i].Z, steering);
            var place = _wheelPlaces[i];
            heights[i] = terrain.GetHeightAt(Transform.PointToWorld(place));
            sum += heights[i];
            tiltX += heights[i] * place.X;
            tiltZ += heights[i] * place.Z;
            widthX += place.X * place.X;
            widthZ += place.Z * place.Z;
        }

        var forward = Heading;
        Transform.Position = Position with { Y = sum / heights.Length };
        // Higher ground in front lifts the nose.
        var slope = new Vector3(widthX > 0 ? -tiltX / widthX : 0, 1, widthZ > 0 ? -tiltZ / widthZ : 0).Unit();
        var up = Turn.Look(forward).Rotate(slope);
        // The direction is lifted onto the slope, not projected: projected, the vehicle would turn a little in every frame.
        Transform.Rotation = Turn.Look(forward with { Y = -Vector3.Dot(forward, up) / up.Y }, up);

        for (var i = 0; i < heights.Length; i++)
        {
            var place = _wheelPlaces[i];
            var lift = heights[i] + WheelRadius - Transform.PointToWorld(place).Y;
            Wheels[i].LocalPosition = place with { Y = Math.Clamp(lift, -MostSuspension, MostSuspension) };
        }
    }

    /// <summary>Rolls a wheel and turns it into the bend. Front and rear wheels turn opposite ways.</summary>
    private void TurnWheel(Transform wheel, float z, float steering)
    {
        var forward = wheel.LocalRotation.Rotate(Vector3.UnitZ);
        var up = wheel.LocalRotation.Rotate(Vector3.UnitY);
        var rolled = MathF.Atan2(-forward.Y, up.Y) * Scalar.ToDegrees;
        var yaw = z * steering * (_velocity < 0 ? -1 : 1) * 90 / (MathF.Abs(z) + 7);
        var steered = Turn.About(Vector3.UnitY, yaw) * Turn.About(Vector3.UnitX, rolled);
        wheel.LocalRotation = Quaternion.Slerp(wheel.LocalRotation, steered, Scalar.Clamp01(WheelEase * Clock.FrameTime));
        wheel.LocalRotation *= Turn.About(Vector3.UnitX, _velocity * Clock.FrameTime / WheelRadius * Scalar.ToDegrees);
    }
}
