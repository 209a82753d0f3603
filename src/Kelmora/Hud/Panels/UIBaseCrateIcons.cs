using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Hud;

/// <summary>Marks a crate that can be opened in the base: while a mission asks for it, and always once the player is on his own.</summary>
public sealed class UIBaseCrateIcons : UIPlayComponent
{
    private const double LookSeconds = 5;
    private const double RestSeconds = 60;

    public IndicatorConfiguration? Indicator;

    private TargetIndicator? indicatorInstance;
    private ETurret? blocking;
    private double nextLook;

    public UIBasePanel? BasePanelUI { get; private set; }
    public BaseSegment? Segment => BasePanelUI?.Segment;

    /// <summary>Of several crates the last one is marked.</summary>
    public void UpdateCrateIcons()
    {
        ECrate? crate = null;
        if ((PlayUI is { Configuration.EnableCrateIconsRef: > 0 } || World?.MissionSystemV2?.GetHasStartedExploring() == true) && Segment is { } segment)
            foreach (var slot in segment.Slots)
                if (slot.BoundItem is ECrate waiting && waiting.CanBeOpened())
                    crate = waiting;
        if (ReferenceEquals(crate, indicatorInstance?.Target.Component))
            return;
        indicatorInstance?.RegisterSelf(false, false);
        indicatorInstance = crate is null ? null : TargetIndicatorExt.Create(Indicator, crate);
        indicatorInstance?.RegisterSelf(true, true);
    }

    /// <summary>Beside the turret that is in the way: named elsewhere, it would have to be looked for.</summary>
    internal static void ShowBlocking(UIPlay hud, ETurret turret) =>
        hud.ShowToolAlert($"The {turret.Name} stands where a crate would land. Drag it to another ring.", turret.Transform);

    protected override void OnCreate() => BasePanelUI = Get<UIBasePanel>();

    protected override void OnAfterFrame()
    {
        UpdateCrateIcons();
        // What is shown or said meanwhile would hide it, and may be about just that.
        if (BusyChannel.Default.CurrentBusyId >= Busy.Id_Achievement || Play?.TurretFuse?.GetHasActive() == true)
            nextLook = Math.Max(nextLook, Clock.UnscaledNow + LookSeconds);
        else if (Clock.UnscaledNow >= nextLook && PlayUI is { IsCovered: false })
            TellOfBlockedCrate(PlayUI);
    }

    /// <summary>Whoever waits for a crate does not know that a turret keeps its place.</summary>
    private void TellOfBlockedCrate(UIPlay hud)
    {
        nextLook = Clock.UnscaledNow + LookSeconds;
        var turret = Segment is { IsInBattle: false, Deliveries.HasCrateReady: true } segment ? segment.FindTurretInCratesWay() : null;
        var isStill = ReferenceEquals(turret, blocking);
        blocking = turret;
        if (turret is null || !isStill)
            return;
        ShowBlocking(hud, turret);
        nextLook += RestSeconds;
    }

    protected override void OnDisable()
    {
        indicatorInstance?.RegisterSelf(false, false);
        indicatorInstance = null;
    }
}
