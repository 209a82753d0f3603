/*
 * Works out how far the frame has opened, closed or resized for another tab. UpdateTabOpenEase
 * picks an easing from Active and LastActive, turns the time since the last change into a step,
 * and has LerpToRT move the layout by it. The layout starts from what the frame has now, so a step
 * is a share of the remaining way. The caller has to apply the layout when the result is true.
 */
using Kelmora.Foundation;

namespace Kelmora.Gui;

partial class GUITabManager
{
    private const float OwnDuration = -1;

    // The highest speed of a drag, in units per second.
    private const float VelCap = 3000;

    /// <summary>An easing, and its duration in seconds; -1 for the duration that belongs to the easing.</summary>
    public readonly record struct EasingData(TabEasings Easing, float Duration);

    /// <summary>Animates the frame; returns true when that has moved.</summary>
    protected virtual bool UpdateTabOpenEase(ref LayoutValues layout, float time)
    {
        var ease = GetActiveEaseFunction();
        // Without a direction, only the scale easings can change the frame. The others leave here,
        // before the events and AutoDisable.
        if (ease.Easing is not (TabEasings.ScaleIn or TabEasings.ScaleOut) && Open.LengthSquared() < 1e-10f)
            return false;
        var step = GetStatefulLerp(ease, time);
        EmitEaseEvents(ease, time);
        if (step >= 1 && Active is null && AutoDisable)
            SceneObject.Active = false;
        if (IsDragging)
        {
            // The power makes the slowing independent of the frame rate: after half a second,
            // about 5.5% of the speed is left.
            const float leftAfterSecond = 0.003f;
            velocity = Vector2.Clamp(velocity * MathF.Pow(leftAfterSecond, Clock.UnscaledFrameTime), new(-VelCap), new(VelCap));
            return false;
        }
        // Time counts only up to one second, so the hash settles after the easing and the frame
        // isn't written again. New margins, another active page or a _rtHash set to -1 by a child
        // manager start it again.
        var hash = HashCode.Combine(Scalar.Clamp01(time), step, MarginOffets, Active);
        if (hash == _rtHash)
            return false;
        _rtHash = hash;
        LerpToRT(ref layout, Active, ease.Easing, step);
        return true;
    }

    /// <summary>Called at certain moments of the opening, for derived classes.</summary>
    protected virtual void EmitEaseEvents(Events moment) { }

    private EasingData GetActiveEaseFunction() =>
        Active is not null && LastActive is not null ? new(TabChangeEase, OffsetOpen.Duration)
        : new(Active is not null ? TabInEase : TabOutEase, 0.2f);

    private void EmitEaseEvents(EasingData ease, float time)
    {
        // The events come in the frame in which a quarter of the duration has passed, at 0.05 s of
        // 0.2 s, and also when the frame closes or changes its tab.
        var sinceHit = time - 0.25f * DurationOf(ease);
        if (sinceHit < 0 || sinceHit >= Clock.UnscaledFrameTime)
            return;
        EmitEaseEvents(Events.OpenPreHit);
        EmitEaseEvents(Events.OpenHit);
    }

    private float GetStatefulLerp(EasingData ease, float time)
    {
        var duration = DurationOf(ease);
        return duration == 0 ? 1 : Easing.MakeStateful(
            GetEase(ease.Easing, Scalar.Clamp01((time - Clock.UnscaledFrameTime) / duration)), GetEase(ease.Easing, Scalar.Clamp01(time / duration)));
    }

    private float DurationOf(EasingData ease) => ease.Duration != OwnDuration ? ease.Duration : ease.Easing switch
    {
        TabEasings.BounceIn or TabEasings.ScaleIn => 0.6f,
        TabEasings.BounceOut => 2 * OffsetSlide.Duration,
        TabEasings.ScaleOut => 0.2f,
        _ => OffsetSlide.Duration,
    };

    private static float GetEase(TabEasings ease, float lerp) => ease switch
    {
        TabEasings.BounceIn => Easing.Bounce2(0, Scalar.Lerp(0.999f, 1, lerp), 3, 1.5f, lerp, 0.07f, true),
        TabEasings.BounceOut => Easing.Bounce2(0, Scalar.Lerp(0.999f, 1, lerp), 2, 1.5f, lerp, 0.04f, true),
        TabEasings.ScaleIn => Easing.BubbleEase2(0, 1, 0.2f, 3, lerp),
        TabEasings.ScaleOut => Easing.PowerIn(0, 1, 2, lerp),
        _ => Easing.PowerInOut(0, 1, 2, lerp),
    };
}
