using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

/// <summary>
/// A frame with tabs. It opens when one of them becomes active and takes the size of that, shuts when none is, and lets one
/// slide out as the other slides in. Open a tab by <see cref="UIPage.NavigateToSelf"/>, shut the frame by <see cref="GUIManager.RevertToEntry"/>.
/// </summary>
[FrameOrder(FrameOrders.Marks)]
public partial class GUITabManager : GUISubManager
{
    private const int HiddenButton = -100;
    private const float MarkerDuration = 0.2f;

    /// <summary>How tabs take each other's place.</summary>
    public SlideParameters OffsetSlide = new(new(1, 0), 0.15f);

    /// <summary>Along what the frame opens, to the right or up; and how long it takes from the size of one tab to that of another.</summary>
    public SlideParameters OffsetOpen = new(new(0, 1), 0.3f);

    /// <summary>The place of the open tab's button among its siblings; below 0 it stays, at -100 it is hidden.</summary>
    public int ActiveTabIndex = -1;

    /// <summary>Added to the frame's lower left and upper right offsets.</summary>
    public Rect MarginOffets;

    public TabEasings TabInEase = TabEasings.BounceIn;
    public TabEasings TabOutEase = TabEasings.BounceOut;
    public TabEasings TabChangeEase = TabEasings.Smooth;

    /// <summary>Shows the name of the open tab.</summary>
    public Text? TXT_Title;

    /// <summary>Lies on the open tab's button.</summary>
    public RectTransform? SelectedMarker;

    /// <summary>Cuts tabs off while they slide.</summary>
    public RectMask? TabMask;

    /// <summary>What comes and goes with the frame.</summary>
    public List<ComponentEnableData> ComponentEnable = [];

    /// <summary>The open frame covers the whole screen.</summary>
    public bool IsOccludeUI;

    /// <summary>Shut when a tab opens here.</summary>
    public List<GUIManager> Siblings = [];

    public List<UITab> Tabs = [];

    /// <summary>Played by nobody yet.</summary>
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

    /// <summary>Moments of an opening frame, for whoever derives from this.</summary>
    public enum Events
    {
        OpenPreHit = 0,
        OpenHit = 1,
    }

    /// <summary>Something that is on while the frame is open beyond a share; or off, with <see cref="DisableWhileActive"/>.</summary>
    public record struct ComponentEnableData(SceneObject? Object, Component? Component, bool DisableWhileActive, float ActiveLerp = 0, float DeactiveLerp = 0);

    public static int OpaqueCount => OpaqueManagers.Value.Count;

    public bool IsDragging => dragOpen >= 0;
    public bool IsOpaque => GetActivation(0.1f, 0.1f, 0.1f, 0) >= 0.99f;

    private protected RectTransform Frame => (RectTransform)Transform;
    private protected Vector2 Open => OffsetOpen.Direction;

    /// <summary>How long the present state has lasted: since the open tab came, or since the last one went.</summary>
    private float TimeSinceChange => Active?.TimeSinceActivation ?? LastActive?.TimeSinceDeactivation ?? float.MaxValue;

    /// <summary>0 while the frame is shut, 1 while it is open or changes its tab.</summary>
    public float GetActivation(float inDur, float outDur, float inDelay = 0, float outDelay = 0)
    {
        if (Active is not null && LastActive is not null)
            return 1;
        var leaving = LastActive is null || outDur == 0 ? 0 : Scalar.Clamp01(1 - (LastActive.TimeSinceDeactivation - outDelay) / outDur);
        var entering = Active is null || inDur == 0 ? 0 : Scalar.Clamp01((Active.TimeSinceActivation - inDelay) / inDur);
        return Scalar.Clamp01(leaving + entering);
    }

    /// <summary>Cuts tabs off for some time.</summary>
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
        // Made beyond the edge where it waits, it still opens into the parent.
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
        // Switched off before it has quite shut, it still brings back what had made room for it.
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
