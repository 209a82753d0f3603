using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// A page that lies over everything else until the player closes it. Less important presentations wait meanwhile, and
/// the <see cref="DialogBoxManager"/> above darkens the screen behind it.
/// </summary>
/// <remarks>A box that has to give an answer does so in <see cref="NotifyClosed"/>, which is called however the box
/// closes.</remarks>
public partial class DialogBox : UIPage, IPointerClickHandler
{
    public Animations Animation = Animations.ScaleInOut;
    public AudioClipBundle? Sound_Show;
    public AudioClipBundle? Sound_Dismiss;
    public BusyReference? Busy;

    /// <summary>The text that decides the height of the box, up to the height that the box was built with.</summary>
    public Text? Message;

    /// <summary>The part that is animated; the box itself until it is set.</summary>
    public RectTransform? animatedContent;

    private Busy _busy;
    private GUIManager? _closingManager;
    private float _fullHeight;

    public enum Animations
    {
        None = 0,
        ScaleInOut = 1,

        /// <summary>The box slides in from the edge at which it is anchored, and out to it.</summary>
        SlideInOut = 2,
    }

    /// <summary>What a press beside the box does.</summary>
    public enum DimModes
    {
        /// <summary>The press reaches what lies there.</summary>
        Passthrough = 0,

        /// <summary>The press does nothing.</summary>
        Solid = 1,

        /// <summary>The press closes the box.</summary>
        DismissTrigger = 2,

        Default = DismissTrigger,
    }

    public new DialogBoxManager? Manager => base.Manager as DialogBoxManager;

    /// <summary>True while the box is open, except before a delayed opening.</summary>
    public virtual bool IsDimmed => IsActive && TimeSinceActivation >= 0;

    public virtual void Show()
    {
        if (!IsActive)
            NavigateToSelf();
    }

    public virtual void Hide()
    {
        if (IsActive)
            NavigateAway();
    }

    /// <summary>
    /// A click on the box does the same as the keys that go on, unless a finger pressed something that shows a tip.
    /// </summary>
    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.OperatesControls && (pointer.IsMouse || pointer.PressHit.Object?.GetAbove<IPointerEnterHandler>() is null))
            Manager?.GoOn();
    }

    public override void Activate()
    {
        base.Activate();
        if (Message?.GetWish(1) is { } wish)
        {
            _fullHeight = MathF.Max(_fullHeight, rectTransform.Rect.Height);
            rectTransform.SetHeight(MathF.Min(rectTransform.Rect.Height - Message.RectTransform.Rect.Height + wish.Preferred, _fullHeight));
        }
        UpdateAnimation(false, float.MaxValue);
        Sound_Show.PlayOrNull();
        if (Busy is not null && !_busy.IsValid)
            _busy = Busy.CreateBusy();
    }

    public override void Deactivate()
    {
        _busy.Dispose();
        if (!IsActive)
            return;
        Sound_Dismiss.PlayOrNull();
        // The answer is given after the transition, so that the code that gets it can open the next box.
        if (_closingManager is null && base.Manager is { } owner)
        {
            _closingManager = owner;
            owner.OnNavigation += EndClosing;
        }
        Deactivate_NoDisable();
    }

    /// <summary>Called when the box has closed, and the transition that closed it has ended.</summary>
    protected virtual void NotifyClosed() { }

    protected override void OnAfterFrame()
    {
        if (UpdateAnimation(IsActive, TimeSinceState) && !IsActive)
            Disable();
    }

    protected override void OnDestroy()
    {
        _busy.Dispose();
        base.OnDestroy();
        StopWaiting();
        NotifyClosed();
    }

    private void EndClosing(UIPage? oldPage, UIPage? newPage)
    {
        StopWaiting();
        if (!IsActive)
            NotifyClosed();
    }

    private void StopWaiting()
    {
        if (_closingManager is not null)
            _closingManager.OnNavigation -= EndClosing;
        _closingManager = null;
    }
}
