using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// One screen or panel of the interface. It hangs below a <see cref="GUIManager"/>, which shows one of its pages at a
/// time: go from page to page with the calls that begin with Navigate. Await a page to wait until it closes.
/// </summary>
/// <remarks>
/// Pages live on the unscaled clock, so they move while the game stands still. Whoever derives one with a way out of its
/// own replaces <see cref="Deactivate"/> with <see cref="Deactivate_NoDisable"/>, and calls <see cref="Disable"/> at its end.
/// </remarks>
public partial class UIPage : Component
{
    // A page that is not in sight has no time to lose: its movement counts as finished.
    private const double LongAgo = 10;

    private const int LongestChain = 10;

    private GUIManager? _manager;

    // Doubles: after some days a float would count no more frames.
    private double _activationTime = float.MinValue;
    private double _deactivationTime = -100;

    private bool _letsPressesThrough;
    private TimeScaleManager.Reference _rest;

    /// <summary>True when the page becomes active, false when it no longer is.</summary>
    public event Action<bool>? OnActivate;

    /// <summary>Where going back leads.</summary>
    public UIPage? PreviousPage { get; set; }

    public virtual bool IsExclusive => false;

    public static double Clock => Engine.Clock.UnscaledNow;
    public static float ClockDT => Engine.Clock.UnscaledFrameTime;

    public bool IsActive { get; private set; }
    public float TimeSinceActivation => (float)(Clock - _activationTime);
    public float TimeSinceDeactivation => (float)(Clock - _deactivationTime);

    public RectTransform rectTransform => (RectTransform)Transform;

    /// <summary>The nearest manager above.</summary>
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

    /// <summary>Seconds since the page last opened or closed; negative while that is put off by <see cref="Delay"/>.</summary>
    protected float TimeSinceState => IsActive ? TimeSinceActivation : TimeSinceDeactivation;

    /// <summary>Called by transitions. On an active page it starts the entry anew.</summary>
    public virtual void Activate()
    {
        var wasActive = IsActive;
        IsActive = true;
        // What is there when the game starts did not just come.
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

    /// <summary>No longer active, but still to be seen.</summary>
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

    /// <summary>Lets everything that follows the latest opening or closing begin that much later.</summary>
    public void Delay(float delay)
    {
        if (IsActive)
            _activationTime += delay;
        else
            _deactivationTime += delay;
    }

    /// <summary>How far the page is there: 0 to 1 after it opened, back to 0 after it closed.</summary>
    public float GetActivation(float inTime, float outTime, float inDelay = 0, float outDelay = 0)
    {
        const float shortest = 0.01f;
        var entered = Scalar.Clamp01((TimeSinceActivation - inDelay) / MathF.Max(inTime, shortest));
        var left = Scalar.Clamp01((TimeSinceDeactivation - outDelay) / MathF.Max(outTime, shortest));
        return Scalar.Clamp01(entered + (IsActive ? 1 : 0) - left);
    }

    /// <summary>Whether the controls of the page answer; needs a canvas group on it.</summary>
    public void SetInteractive(bool interactable)
    {
        if (Get<CanvasGroup>() is { } group)
            group.Interactable = interactable;
    }

    /// <summary>Whoever waits for a page that is taken away with its scene goes on as well.</summary>
    protected override void OnDestroy() => Deactivate_NoDisable();

    /// <summary>Lets presses reach what lies behind a page that fades: it looks ready, and is. Needs a canvas group on the page.</summary>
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
