using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

partial class UIPageAnimated
{
    // Without a group nothing fades, so the size has to tell it all.
    private const float GrouplessPower = 5;

    /// <summary>1 towards a page that comes later among its siblings, -1 towards an earlier one.</summary>
    public static float GetNavigationDirection(GUIManager? manager)
    {
        var from = manager?.LastActive.IsAlive() == true ? manager.LastActive.Transform.SiblingIndex : -1;
        if (manager?.Active is { } active)
            return active.Transform.SiblingIndex < from ? -1 : 1;
        return from < 0 ? 1 : -1;
    }

    /// <summary>Brings contents to their full size from wherever they are, by the part that falls into this frame.</summary>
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

    /// <summary>Moves the distance, which is one over the size.</summary>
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
