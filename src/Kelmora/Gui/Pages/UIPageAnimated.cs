using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>A page that zooms in and out: forwards into the screen, backwards out of it.</summary>
public partial class UIPageAnimated : UIPage
{
    private const float EntryDuration = 0.3f;
    private const float ExitDuration = 0.15f;
    private const float WaitDuration = 0.2f;

    public Animations Animation;

    /// <summary>The part that is scaled; the page itself until it is set.</summary>
    public RectTransform? Contents;

    private CanvasGroup? _group;
    private float _lastNavDirection = 1;

    public enum Animations
    {
        Zoom = 0,

        /// <summary>Nothing moves, but the page stays visible for a moment after it was left.</summary>
        Wait200ms = 1,

        None = 2,
    }

    public override void Activate()
    {
        _lastNavDirection = -GetNavigationDirection(Manager);
        base.Activate();
        UpdateAnimation(false, float.MaxValue);
        // The page waits until the old one has left.
        if (Manager?.LastActive is UIPageAnimated)
            Delay(ExitDuration);
    }

    public override void Deactivate()
    {
        _lastNavDirection = GetNavigationDirection(Manager);
        Deactivate_NoDisable();
    }

    /// <summary>Animates the page; returns true when the animation has ended.</summary>
    protected virtual bool UpdateAnimation(bool activated, float time)
    {
        switch (Animation)
        {
            case Animations.Zoom when activated:
                AnimateZoomIn(time, ClockDT, Contents ?? rectTransform, _group, EntryDuration);
                return time > EntryDuration;
            case Animations.Zoom:
                AnimateZoomOut(time, ClockDT, Contents ?? rectTransform, _group, _lastNavDirection);
                return time > ExitDuration;
            case Animations.Wait200ms:
                return time > WaitDuration;
            default:
                return true;
        }
    }

    protected override void OnCreate() => _group = Contents?.SceneObject.Get<CanvasGroup>() ?? Get<CanvasGroup>();

    protected override void OnAfterFrame()
    {
        if (UpdateAnimation(IsActive, TimeSinceState) && !IsActive)
            Disable();
    }
}
