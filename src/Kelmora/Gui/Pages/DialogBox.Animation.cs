using Kelmora.Foundation;

namespace Kelmora.Gui;

partial class DialogBox
{
    private const float ScaleOutDuration = 0.15f;
    private const float SlideInDuration = 0.3f;
    private const float SlideOutDuration = 0.2f;
    private const float DuckDepth = 0.15f;
    private const float DuckDuration = 0.6f;

    private float _askedAt = float.MinValue;

    /// <summary>The scale of the choices, which shrink for a moment after <see cref="Ask"/>.</summary>
    protected float ChoiceSize => 1 - DuckDepth * (1 - Scalar.Clamp01((Engine.Clock.UnscaledTime - _askedAt) / DuckDuration));

    /// <summary>
    /// Shows the player that a press beside the choices was noticed, but that one of them has to be pressed.
    /// </summary>
    public void Ask() => _askedAt = Engine.Clock.UnscaledTime;

    /// <summary>Animates the box; returns true when the animation has ended.</summary>
    protected virtual bool UpdateAnimation(bool activated, float time)
    {
        switch (Animation)
        {
            case Animations.ScaleInOut:
                (animatedContent ?? rectTransform).LocalScale = new Vector3(activated ? ScaleIn(time) : ScaleOut(time));
                return time > ScaleOutDuration;
            case Animations.SlideInOut:
                Slide(activated, time);
                return time > SlideOutDuration;
            default:
                return true;
        }
    }

    /// <summary>The scale of a box that opens: it becomes a little too large, then settles.</summary>
    private static float ScaleIn(float time)
    {
        const float pop = 0.2f;
        const float overshoot = 0.3f;
        const float settled = 0.65f;
        if (time < 0)
            return 0;
        var popped = Easing.PowerOut(0.5f, 1, 12, MathF.Min(time / pop, 1)) + Easing.PowerOut(0, 0.05f, 2, MathF.Min(time / overshoot, 1));
        var settling = time < overshoot ? 0 : time >= settled ? 1 : (time - overshoot) / (settled - overshoot);
        return Easing.PowerInOut(popped, 1, 2, settling);
    }

    private static float ScaleOut(float time)
    {
        var lerp = Scalar.Clamp01(time / ScaleOutDuration);
        return Easing.PowerIn(Easing.PowerOut(1, 0.9f, 2, lerp), 0.4f, 6, lerp);
    }

    private void Slide(bool activated, float time)
    {
        var rect = animatedContent ?? rectTransform;
        var isAtTop = rect.AnchorMin.Y + rect.AnchorMax.Y > 1;
        var step = activated
            ? Easing.StatefulPowerOut(time, ClockDT, SlideInDuration)
            : Easing.StatefulPowerIn(time, ClockDT, SlideOutDuration);
        rect.Pivot = rect.Pivot with { Y = Scalar.Lerp(rect.Pivot.Y, isAtTop == activated ? 1 : 0, step) };
    }
}
