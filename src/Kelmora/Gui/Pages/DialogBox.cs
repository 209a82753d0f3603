using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// A page that stands over everything else until it is dealt with. Lesser presentations wait meanwhile, and the
/// <see cref="DialogBoxManager"/> above darkens what lies behind.
/// </summary>
/// <remarks>Whoever owes somebody an answer gives it in <see cref="NotifyClosed"/>: that comes whichever way the box goes.</remarks>
public partial class DialogBox : UIPage, IPointerClickHandler
{
    public Animations Animation = Animations.ScaleInOut;
    public AudioClipBundle? Sound_Show;
    public AudioClipBundle? Sound_Dismiss;
    public BusyReference? Busy;

    /// <summary>The box is as high as this asks for, up to the height that it was built with.</summary>
    public Text? Message;

    /// <summary>What moves; the box itself until it is set.</summary>
    public RectTransform? animatedContent;

    private Busy _busy;
    private GUIManager? _closingManager;
    private float _fullHeight;

    public enum Animations
    {
        None = 0,
        ScaleInOut = 1,

        /// <summary>To the edge at which the box is anchored, by its pivot.</summary>
        SlideInOut = 2,
    }

    /// <summary>What becomes of a press beside the box.</summary>
    public enum DimModes
    {
        /// <summary>It goes to whatever lies there.</summary>
        Passthrough = 0,

        /// <summary>Nothing.</summary>
        Solid = 1,

        /// <summary>It closes the box.</summary>
        DismissTrigger = 2,

        Default = DismissTrigger,
    }

    public new DialogBoxManager? Manager => base.Manager as DialogBoxManager;

    /// <summary>The box is there, and not only announced.</summary>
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

    /// <summary>A press on the box is no press beside it, but goes on as the keys do, unless a finger only read what a line has to say.</summary>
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
        // The answer waits for the end of the transition, so that whoever gets it may open the next box.
        if (_closingManager is null && base.Manager is { } owner)
        {
            _closingManager = owner;
            owner.OnNavigation += EndClosing;
        }
        Deactivate_NoDisable();
    }

    /// <summary>The box has closed, and the transition that closed it has ended.</summary>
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
