/*
 * Scales the badge up in the first second after it is enabled, and swings it during the first 2 of
 * every 5 seconds. The whole pose is worked out from the time since OnEnable, so enabling it again
 * starts both from the beginning.
 */
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>A badge that pops up, and wobbles from time to time.</summary>
public sealed class UINotification : Component
{
    private const float Period = 5;
    private const float WobbleDuration = 2;
    private const float FadeDuration = 1.5f;
    private const float WobbleSpeed = 8;
    private const float WobbleAngle = 20;

    private static readonly Easing.EOut<Easing.EBack> PopIn = Easing.BackOut(1);

    private double _activateTime;
    // The hash of the pose that was last applied; -1 stands for none.
    private int _hash = -1;

    protected override void OnEnable() => _activateTime = Clock.UnscaledNow;

    protected override void OnAfterFrame()
    {
        var time = (float)(Clock.UnscaledNow - _activateTime);
        var scale = time < 1 ? PopIn.Evaluate(time) : 1;
        var beat = time % Period;
        // Full swing until beat 0.5, then shrinking evenly to 0 at beat 2, so that it ends without
        // a jump: at 1.25 the factor is 0.75 / 1.5 = 0.5.
        var angle = beat < WobbleDuration
            ? MathF.Sin(WobbleSpeed * beat) * WobbleAngle * Scalar.Clamp01((WobbleDuration - beat) / FadeDuration)
            : 0;
        var pose = BitConverter.SingleToInt32Bits(scale) ^ BitConverter.SingleToInt32Bits(angle);
        if (_hash == pose)
            return;
        _hash = pose;
        Transform.LocalRotation = Turn.Euler(0, 0, angle);
        Transform.LocalScale = new(scale);
    }
}
