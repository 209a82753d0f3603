using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// One screen or panel of the interface. It hangs below a <see cref="GUIManager"/>, which shows one of its pages at a
/// time: go from page to page with the calls that begin with Navigate. Await a page to wait until it closes.
/// </summary>
/// <remarks>
/// Pages use the unscaled clock, so they also move while the game is paused. A page with a closing animation of its own
/// overrides <see cref="Deactivate"/> to call <see cref="Deactivate_NoDisable"/>, and calls <see cref="Disable"/> at
/// the end.
/// </remarks>
public partial class UIPage : Component
{
    // A page that opens or closes out of sight did so this many seconds ago, so that its animation has ended.
    private const double LongAgo = 10;

    private const int LongestChain = 10;

    private GUIManager? _manager;

    // Doubles, because after some days the precision of a float would be coarser than a frame.
    private double _activationTime = float.MinValue;
    private double _deactivationTime = -100;

    private bool _letsPressesThrough;
    private TimeScaleManager.Reference _rest;

    /// <summary>Raised with true when the page becomes active, and with false when it becomes inactive.</summary>
    public event Action<bool>? OnActivate;

    /// <summary>The page that going back leads to.</summary>
    public UIPage? PreviousPage { get; set; }

    public virtual bool IsExclusive => false;

    public static double Clock => Engine.Clock.UnscaledNow;
    public static float ClockDT => Engine.Clock.UnscaledFrameTime;

    public bool IsActive { get; private set; }
    public float TimeSinceActivation => (float)(Clock - _activationTime);
    public float TimeSinceDeactivation => (float)(Clock - _deactivationTime);

    public RectTransform rectTransform => (RectTransform)Transform;

    /// <summary>The nearest manager above the page.</summary>
    public GUIManager? Manager
    {
        get
        {
            if (_manager.IsAlive())
                return _manager;
            _manager = Transform.Parent?.SceneObject.GetAbove<GUIManager>();
            if (_manager is null)
                Log.Error($"Unable to find manager for {SceneObject}");
            return _manager;
        }
    }

    /// <summary>
    /// Seconds since the page last opened or closed; below 0 while <see cref="Delay"/> puts that off.
    /// </summary>
    protected float TimeSinceState => IsActive ? TimeSinceActivation : TimeSinceDeactivation;

    /// <summary>
    /// Opens the page. Called by transitions; on an active page, it starts the opening animation again.
    /// </summary>
    public virtual void Activate()
    {
        var wasActive = IsActive;
        IsActive = true;
        // A page that is open from the start of the game has no opening animation.
        _activationTime = Engine.Clock.FrameCount <= 1 ? -LongAgo : Clock;
        LetPressesThrough(false);
        if (!SceneObject.Active)
        {
            SceneObject.Active = true;
            Require3D(true);
        }
        if (wasActive)
            return;
        RestWorld(true);
        OnActivate.Each(static listener => listener(true));
    }

    public virtual void Deactivate()
    {
        Deactivate_NoDisable();
        Disable();
    }

    /// <summary>Makes the page inactive, but leaves it visible.</summary>
    protected void Deactivate_NoDisable()
    {
        if (!IsActive)
            return;
        IsActive = false;
        _deactivationTime = SceneObject.IsLive ? Clock : Clock - LongAgo;
        LetPressesThrough(true);
        RestWorld(false);
        OnActivate.Each(static listener => listener(false));
    }

    public virtual void Disable()
    {
        if (!SceneObject.Active)
            return;
        SceneObject.Active = false;
        Require3D(false);
    }

    /// <summary>Delays the animation of the latest opening or closing by some seconds.</summary>
    public void Delay(float delay)
    {
        if (IsActive)
            _activationTime += delay;
        else
            _deactivationTime += delay;
    }

    /// <summary>
    /// How far the page is open: it rises from 0 to 1 after the opening, and falls to 0 after the closing.
    /// </summary>
    public float GetActivation(float inTime, float outTime, float inDelay = 0, float outDelay = 0)
    {
        const float shortest = 0.01f;
        var entered = Scalar.Clamp01((TimeSinceActivation - inDelay) / MathF.Max(inTime, shortest));
        var left = Scalar.Clamp01((TimeSinceDeactivation - outDelay) / MathF.Max(outTime, shortest));
        return Scalar.Clamp01(entered + (IsActive ? 1 : 0) - left);
    }

    /// <summary>Sets whether the controls of the page react. The page needs a canvas group for that.</summary>
    public void SetInteractive(bool interactable)
    {
        if (Get<CanvasGroup>() is { } group)
            group.Interactable = interactable;
    }

    /// <summary>Continues methods that await the page, which may be destroyed together with its scene.</summary>
    protected override void OnDestroy() => Deactivate_NoDisable();

    /// <summary>
    /// Lets presses reach what lies behind a page that fades out. The page needs a canvas group for that.
    /// </summary>
    private void LetPressesThrough(bool isClosing)
    {
        if (isClosing == _letsPressesThrough || Get<CanvasGroup>() is not { } group || group.BlocksHits != isClosing)
            return;
        _letsPressesThrough = isClosing;
        group.BlocksHits = !isClosing;
    }

    private void RestWorld(bool enable)
    {
        if (this is not IGUIRestsWorld)
            return;
        if (enable)
            TimeScaleManager.Rest(ref _rest);
        else
            _rest.Dispose();
    }

    private void Require3D(bool enable)
    {
        if (this is IGUIRequire3D)
            GetAbove<GUIRoot>()?.RegisterRequire3D(enable);
    }
}
