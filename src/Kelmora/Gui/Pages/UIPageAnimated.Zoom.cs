using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

partial class UIPageAnimated
{
    // Without a canvas group nothing fades, so the size has to change more strongly.
    private const float GrouplessPower = 5;

    /// <summary>1 when the manager goes to a page that comes later among its siblings, -1 for an earlier one.</summary>
    public static float GetNavigationDirection(GUIManager? manager)
    {
        var from = manager?.LastActive.IsAlive() == true ? manager.LastActive.Transform.SiblingIndex : -1;
        if (manager?.Active is { } active)
            return active.Transform.SiblingIndex < from ? -1 : 1;
        return from < 0 ? 1 : -1;
    }

    /// <summary>
    /// Scales and fades contents in from their present state, by the share that belongs to this frame.
    /// </summary>
    public static void AnimateZoomIn(float time, float dt, Transform contents, CanvasGroup? group, float duration)
    {
        Zoom(contents, 1, Easing.StatefulPowerOut(time, dt, duration, group is null ? GrouplessPower : 2));
        Fade(group, 1, Easing.StatefulPowerOut(time, dt, duration));
    }

    public static void AnimateZoomOut(float time, float dt, Transform contents, CanvasGroup? group, float direction)
    {
        const float power = 1.5f;
        var depth = group is null ? 0.5f : 0.1f;
        Zoom(contents, 1 - depth * direction, Easing.StatefulPowerIn(time, dt, ExitDuration, group is null ? GrouplessPower : power));
        Fade(group, 0, Easing.StatefulPowerIn(time, dt, ExitDuration, power));
    }

    /// <summary>Interpolates the apparent distance, which is 1 / scale.</summary>
    private static void Zoom(Transform contents, float target, float step)
    {
        var distance = 1 / contents.LocalScale.X;
        contents.LocalScale = new Vector3(1 / Scalar.Lerp(distance, target, step));
    }

    private static void Fade(CanvasGroup? group, float alpha, float step)
    {
        if (group is not null)
            group.Alpha = Scalar.Lerp(group.Alpha, alpha, step);
    }
}
