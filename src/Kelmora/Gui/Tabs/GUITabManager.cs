using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// A frame with tabs. It opens to the size of a tab that becomes active, and closes when none is. When the tab changes,
/// the old one slides out while the new one slides in. Open a tab by <see cref="UIPage.NavigateToSelf"/>, and close the
/// frame by <see cref="GUIManager.RevertToEntry"/>.
/// </summary>
[FrameOrder(FrameOrders.Marks)]
public partial class GUITabManager : GUISubManager
{
    private const int HiddenButton = -100;
    private const float MarkerDuration = 0.2f;

    /// <summary>The direction and the duration in which one tab slides out and another slides in.</summary>
    public SlideParameters OffsetSlide = new(new(1, 0), 0.15f);

    /// <summary>
    /// The direction in which the frame opens, to the right or up, and how long it takes to change its size for another
    /// tab.
    /// </summary>
    public SlideParameters OffsetOpen = new(new(0, 1), 0.3f);

    /// <summary>
    /// The place among its siblings that the button of the open tab gets; -1 leaves it in its place, and -100 hides it.
    /// </summary>
    public int ActiveTabIndex = -1;

    /// <summary>Added to the frame's lower left and upper right offsets.</summary>
    public Rect MarginOffets;

    public TabEasings TabInEase = TabEasings.BounceIn;
    public TabEasings TabOutEase = TabEasings.BounceOut;
    public TabEasings TabChangeEase = TabEasings.Smooth;

    /// <summary>The text that shows the name of the open tab.</summary>
    public Text? TXT_Title;

    /// <summary>The marker on the button of the open tab.</summary>
    public RectTransform? SelectedMarker;

    /// <summary>The mask that cuts tabs off while they slide.</summary>
    public RectMask? TabMask;

    /// <summary>What is switched on or off when the frame opens and closes.</summary>
    public List<ComponentEnableData> ComponentEnable = [];

    /// <summary>True when the open frame covers the whole screen.</summary>
    public bool IsOccludeUI;

    /// <summary>The managers that go back to their entry page when a tab opens here.</summary>
    public List<GUIManager> Siblings = [];

    public List<UITab> Tabs = [];

    /// <summary>An effect for the opening. It isn't played yet.</summary>
    public Engine.Particles.IParticleSystem? Particles_OnOpen;

    private static readonly RunValue<List<GUITabManager>> OpaqueManagers = new(static () => []);

    private Rect _initialAnchor;
    private Rect _initialOffset;
    private double _maskRequiredTime = -1;
    private int _rtHash = -1;
    private protected GUITabManager? parentTabManager;
    private protected float dragOpen = -1;
    private protected Vector2 velocity;

    public enum TabEasings
    {
        None = 0,
        BounceIn = 1,
        BounceOut = 2,
        Smooth = 3,
        ScaleIn = 4,
        ScaleOut = 5,
    }

    /// <summary>Moments of the opening, for derived classes.</summary>
    public enum Events
    {
        OpenPreHit = 0,
        OpenHit = 1,
    }

    /// <summary>
    /// Something that is on while the frame is open by more than a share, or off, with <see
    /// cref="DisableWhileActive"/>.
    /// </summary>
    public record struct ComponentEnableData(SceneObject? Object, Component? Component, bool DisableWhileActive, float ActiveLerp = 0, float DeactiveLerp = 0);

    public static int OpaqueCount => OpaqueManagers.Value.Count;

    public bool IsDragging => dragOpen >= 0;
    public bool IsOpaque => GetActivation(0.1f, 0.1f, 0.1f, 0) >= 0.99f;

    private protected RectTransform Frame => (RectTransform)Transform;
    private protected Vector2 Open => OffsetOpen.Direction;

    /// <summary>Seconds since the open tab was opened, or since the last one was closed.</summary>
    private float TimeSinceChange => Active?.TimeSinceActivation ?? LastActive?.TimeSinceDeactivation ?? float.MaxValue;

    /// <summary>0 while the frame is closed, and 1 while it is open or changes its tab.</summary>
    public float GetActivation(float inDur, float outDur, float inDelay = 0, float outDelay = 0)
    {
        if (Active is not null && LastActive is not null)
            return 1;
        var leaving = LastActive is null || outDur == 0 ? 0 : Scalar.Clamp01(1 - (LastActive.TimeSinceDeactivation - outDelay) / outDur);
        var entering = Active is null || inDur == 0 ? 0 : Scalar.Clamp01((Active.TimeSinceActivation - inDelay) / inDur);
        return Scalar.Clamp01(leaving + entering);
    }

    /// <summary>Keeps the masks on that cut tabs off, for some seconds.</summary>
    public void RequireMask(float seconds)
    {
        _maskRequiredTime = Math.Max(_maskRequiredTime, Clock.UnscaledNow + seconds);
        SetMasks(true);
    }

    public void SetMargins(Rect margins)
    {
        if (Active is not null)
            Frame.SetOffsets(Frame.OffsetMin + margins.Min - MarginOffets.Min, Frame.OffsetMax + margins.Max - MarginOffets.Max);
        MarginOffets = margins;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _initialAnchor = Rect.FromMinMax(Frame.AnchorMin, Frame.AnchorMax);
        _initialOffset = Rect.FromMinMax(Frame.OffsetMin, Frame.OffsetMax);
        // A closed frame can be built outside the edge of its parent. It has to open into the parent.
        if (MathF.Abs(Vector2.Dot(_initialAnchor.Size, Open)) > 0.1f && MathF.Abs(_initialAnchor.Center.Y - 0.5f) > 0.5f)
            _initialAnchor = Rect.FromMinMax(_initialAnchor.Min + Open, _initialAnchor.Max + Open);
        var layout = new LayoutValues(Frame);
        LerpToRT(ref layout, Entry, Entry is null ? TabOutEase : TabInEase, 1);
        layout.Apply(Frame);
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        parentTabManager = Transform.Parent?.SceneObject.GetAbove<GUITabManager>();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        dragOpen = -1;
        SetOpaque(false);
        // The frame can be switched off before it has closed. What was switched off for it has to come back all the
        // same.
        SwitchComponents(float.MaxValue);
        if (Active is null && LastActive is null)
            return;
        var layout = new LayoutValues(Frame);
        if (UpdateTabOpenEase(ref layout, 100))
            layout.Apply(Frame);
    }

    protected override void OnFrame() => Step();

    private void Step()
    {
        foreach (var tab in Tabs)
            if (tab.IsAlive())
                tab.BGUpdate();
        var time = TimeSinceChange;
        SwitchComponents(time);
        var layout = new LayoutValues(Frame);
        if (UpdateTabOpenEase(ref layout, time))
        {
            layout.Apply(Frame);
            if (parentTabManager.IsAlive())
            {
                parentTabManager._rtHash = -1;
                parentTabManager.Step();
            }
        }
        var slide = GetSlideParameters();
        UpdateTabSiblingSlide(slide, time);
        UpdateTitle(slide, time);
        SetMasks(Clock.UnscaledNow < _maskRequiredTime || time >= 0 && time < slide.Duration);
        if (IsOccludeUI)
            SetOpaque(GetActivation(0.1f, 0.1f, 0.15f, 0) > 0.99f);
    }

    private void SwitchComponents(float time)
    {
        if (ComponentEnable.Count == 0)
            return;
        var openness = Active is not null ? LastActive is not null ? 1 : Scalar.Clamp01(time / 0.6f)
            : LastActive is not null ? 1 - Scalar.Clamp01(time / 0.2f)
            : 0;
        foreach (var each in ComponentEnable)
        {
            var isOn = openness > (Active is not null ? each.ActiveLerp : each.DeactiveLerp) != each.DisableWhileActive;
            if (each.Object.IsAlive())
                each.Object.Active = isOn;
            if (each.Component.IsAlive())
                each.Component.Enabled = isOn;
        }
    }

    private void SetOpaque(bool isOpaque)
    {
        NotifyOpaqueUI(this, isOpaque);
        if (!isOpaque)
            OpaqueManagers.Value.Remove(this);
        else if (!OpaqueManagers.Value.Contains(this))
            OpaqueManagers.Value.Add(this);
    }

    private void SetMasks(bool isOn)
    {
        Set(TabMask);
        Set((Active as UITab)?.TabConfig.TabMask);
        Set((LastActive as UITab)?.TabConfig.TabMask);

        void Set(RectMask? mask)
        {
            if (mask.IsAlive())
                mask.Enabled = isOn;
        }
    }
}
