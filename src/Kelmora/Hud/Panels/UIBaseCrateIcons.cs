using Kelmora.Bases;

namespace Kelmora.Hud;

/// <summary>
/// Marks a crate that the player can open in the base: early in the story only when a mission asks for it, later always.
/// </summary>
public sealed class UIBaseCrateIcons : UIPlayComponent
{
    public IndicatorConfiguration? Indicator;

    private TargetIndicator? _indicatorInstance;

    public UIBasePanel? BasePanelUI { get; private set; }
    public BaseSegment? Segment => BasePanelUI?.Segment;

    public void UpdateCrateIcons()
    {
        var isWanted = PlayUI is { Configuration.EnableCrateIconsRef: > 0 } || World?.MissionSystemV2?.GetHasStartedExploring() == true;
        // The marked crate stays the same while it can be opened, because the player may be about to click it.
        var crate = !isWanted ? null
            : _indicatorInstance?.Target.Component is ECrate shown && shown.IsAlive() && ReferenceEquals(shown.Segment, Segment) && shown.CanBeOpened() ? shown
            : Segment?.FindCrateToOpen();
        if (ReferenceEquals(crate, _indicatorInstance?.Target.Component))
            return;
        _indicatorInstance?.RegisterSelf(false, false);
        _indicatorInstance = crate is null ? null : TargetIndicatorExt.Create(Indicator, crate);
        _indicatorInstance?.RegisterSelf(true, true);
    }

    protected override void OnCreate() => BasePanelUI = Get<UIBasePanel>();

    protected override void OnAfterFrame() => UpdateCrateIcons();

    protected override void OnDisable()
    {
        _indicatorInstance?.RegisterSelf(false, false);
        _indicatorInstance = null;
    }
}
