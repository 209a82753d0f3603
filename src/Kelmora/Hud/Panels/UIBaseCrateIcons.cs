using Kelmora.Bases;

namespace Kelmora.Hud;

/// <summary>Marks a crate that can be opened in the base: while a mission asks for it, and always once the player is on his own.</summary>
public sealed class UIBaseCrateIcons : UIPlayComponent
{
    public IndicatorConfiguration? Indicator;

    private TargetIndicator? _indicatorInstance;

    public UIBasePanel? BasePanelUI { get; private set; }
    public BaseSegment? Segment => BasePanelUI?.Segment;

    public void UpdateCrateIcons()
    {
        var isWanted = PlayUI is { Configuration.EnableCrateIconsRef: > 0 } || World?.MissionSystemV2?.GetHasStartedExploring() == true;
        // Another crate may land while the hand is on its way to this one.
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
