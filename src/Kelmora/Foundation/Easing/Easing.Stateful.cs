namespace Kelmora.Foundation;

/// <summary>
/// Easing functions that return the share of the remaining way to cover in this frame. Applied in every frame as value
/// += (target - value) * share, the value follows a moving target and reaches it when the ease ends.
/// </summary>
public static partial class Easing
{
    /// <summary>The share of the remaining way to cover between two positions on an easing curve.</summary>
    public static float MakeStateful(float l0, float l1) => l0 == 1 ? 1 : (l1 - l0) / (1 - l0);

    public static float StatefulLinear(float time, float dt, float duration) =>
        time >= duration ? 1 : dt == 0 ? 0 : StatefulLinearL((time - dt) / duration, time / duration);

    public static float StatefulLinearL(float l0, float l1) =>
        l1 >= 1 ? 1 : MakeStateful(Scalar.Clamp01(l0), Scalar.Clamp01(l1));

    public static float StatefulPowerIn(float time, float dt, float duration, float power = 2) =>
        time >= duration ? 1 : dt == 0 ? 0 : StatefulPowerInL((time - dt) / duration, time / duration, power);

    public static float StatefulPowerOut(float time, float dt, float duration, float power = 2) =>
        time >= duration ? 1 : dt == 0 ? 0 : StatefulPowerOutL((time - dt) / duration, time / duration, power);

    public static float StatefulPowerInOut(float time, float dt, float duration, float power = 2) =>
        time >= duration ? 1 : dt == 0 ? 0 : StatefulPowerInOutL((time - dt) / duration, time / duration, power);

    public static float StatefulPowerInL(float l0, float l1, float power = 2) =>
        l1 >= 1 ? 1 : MakeStateful(PowerIn(0, 1, power, Scalar.Clamp01(l0)), PowerIn(0, 1, power, Scalar.Clamp01(l1)));

    public static float StatefulPowerOutL(float l0, float l1, float power = 2) =>
        l1 >= 1 ? 1 : MakeStateful(PowerOut(0, 1, power, Scalar.Clamp01(l0)), PowerOut(0, 1, power, Scalar.Clamp01(l1)));

    public static float StatefulPowerInOutL(float l0, float l1, float power = 2) =>
        l1 >= 1 ? 1 : MakeStateful(PowerInOut(0, 1, power, Scalar.Clamp01(l0)), PowerInOut(0, 1, power, Scalar.Clamp01(l1)));
}
