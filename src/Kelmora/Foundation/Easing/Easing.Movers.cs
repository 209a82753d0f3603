namespace Kelmora.Foundation;

/// <summary>Methods that move a value step by step toward a target, which may change between the steps.</summary>
public static partial class Easing
{
    private const float Settled = 0.001f;

    /// <summary>
    /// Moves a value one step toward the target, without passing it. With a power above 1 it slows down near the
    /// target; <paramref name="choke"/> keeps the last part of the way from taking too long.
    /// </summary>
    public static float PowerEase(float from, float to, float power, float amount, float choke = 0)
    {
        var distance = MathF.Abs(from - to) + choke;
        var left = Pow(MathF.Max(Pow(distance, 1 / power) - amount, 0), power);
        return to + (from < to ? -1 : 1) * MathF.Max(left - choke, 0);
    }

    public static Vector3 PowerEase(Vector3 from, Vector3 to, float power, float amount)
    {
        var distance = Vector3.Distance(from, to);
        return distance <= Start ? to : to - (to - from) * PowerEase(distance, 0, power, amount) / distance;
    }

    /// <summary>
    /// Moves with constant acceleration for <paramref name="applyTime"/> seconds, and
    /// subtracts them from the time left.
    /// </summary>
    public static void Travel(
        ref float delta, ref float velocity, float acceleration, ref float deltaTime, float applyTime)
    {
        delta += acceleration * applyTime * applyTime / 2 + velocity * applyTime;
        velocity += acceleration * applyTime;
        deltaTime -= applyTime;
    }

    /// <summary>Moves a value toward the target. It accelerates, and brakes in time to stop at the target.</summary>
    public static float VelocityEase(
        float value, float targetWeight, float acceleration, ref float velocity, float deltaTime) =>
        VelocityEaseTo0(value - targetWeight, acceleration, ref velocity, deltaTime) + targetWeight;

    public static float VelocityEaseTo0(float pos, float acceleration, ref float velocity, float deltaTime)
    {
        if (MathF.Abs(pos) < Settled && MathF.Abs(velocity) < Settled)
        {
            velocity = 0;
            return 0;
        }

        // How far before the target the value would stop if it braked now.
        var side = pos < 0 ? -1 : 1;
        var margin = side * (pos + velocity * MathF.Abs(velocity / acceleration) * 0.5f);
        if (margin > 0)
        {
            var speedUp = (MathF.Sqrt(velocity * velocity + margin * acceleration) - MathF.Abs(velocity)) / acceleration;
            Travel(ref pos, ref velocity, -side * acceleration, ref deltaTime, MathF.Min(speedUp, deltaTime));
        }

        var brake = MathF.Min(deltaTime, MathF.Abs(velocity / acceleration));
        Travel(ref pos, ref velocity, velocity < 0 ? acceleration : -acceleration, ref deltaTime, brake);
        return pos;
    }
}
