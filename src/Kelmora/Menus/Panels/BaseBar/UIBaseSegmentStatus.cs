using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>The panel of a base, which its beacon opens: its values, the next level, and the wave to hold for that.</summary>
public partial class UIBaseSegmentStatus : UIBuildingPanel, ICmdPanelNoExit
{
    private const int UpgradePrice = 10;

    public UIResourceDisplay? Cost;
    public ColourSet? TextColours;

    /// <summary>
    /// The tab for a wave to call. <see cref="UpgradingPanel"/> is shown during a wave or an upgrade, and <see
    /// cref="MaxedPanel"/> after the last wave.
    /// </summary>
    public UITab? UpgradePanel;
    public UITab? UpgradingPanel;
    public UITab? MaxedPanel;

    public Button? BtnBeginBattle;
    public Slider? UpgradeSlider;

    private TimedEvent<UITab> _activePanel;
    private UITapIndicator.Instance? _tapInstance;
    private bool _wantsTap;

    private (BaseStep? Step, string? Wanted, bool IsLastNight) _shown;
    private string _note = BattleNote;

    public EBaseActivator? Activator { get; private set; }
    public BaseSegment? Segment => Activator?.Segment;

    private World? Home => Segment?.World;

    public override void InitialiseAndShow(Component? component)
    {
        Activator = component as EBaseActivator;
        base.InitialiseAndShow(component);
    }

    public override void Activate()
    {
        base.Activate();
        SetTapIndicatorEnabled(BtnBeginBattle is not null && Segment is { } segment && BaseStep.IsWaveNext(segment, filterSelected: false));
    }

    public override void Deactivate()
    {
        SetTapIndicatorEnabled(false);
        base.Deactivate();
    }

    /// <summary>Shows or hides a ring that asks the player to click the button that calls the wave.</summary>
    public void SetTapIndicatorEnabled(bool enable)
    {
        _wantsTap = enable;
        if (enable || _tapInstance is not null)
            UpdateTap().Forget();
    }

    /// <summary>The price of the next level; none at the last level.</summary>
    public ResourceSet GetUpgradeCost() =>
        Segment is { IsGrown: false } ? new(Home?.Play?.StandardResource, UpgradePrice) : ResourceSet.None;

    /// <summary>How many slots for buildings are open at a level.</summary>
    public static int ComputeStructureCountAt(BaseSegment segment, int level)
    {
        var count = 0;
        for (var i = 0; i < segment.Slots.Count; i++)
            if (segment.Slots[i] is ESlotBuilding { Buildables: [var first, ..] } slot && first.HasKeyword("Building") && slot.RequiredBaseLevel <= level)
                count++;
        return count;
    }

    /// <summary>The value for a level. A level beyond the last one uses the last; null below 0.</summary>
    public static T? GetValue<T>(int level, T[] array) where T : class => level < 0 || array.Length == 0 ? null : array[Math.Min(level, array.Length - 1)];

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        if (Segment is not { World: { } world } segment || !Component.IsAlive())
            return;
        UpdateNumbers(segment, world);
        UpdateUpgrade(segment, world);
        DynamicText.Push();
    }

    private void UpdateUpgrade(BaseSegment segment, World world)
    {
        var progress = world.UpgradeSystem?.GetUpgradeProgress(segment, segment.Level) ?? UpgradeSystem.UpgradeProgress.Invalid;
        if (GetUpgradeCost() is { IsNone: false } price)
            Cost?.ConfigureAsStatic(price, UIResourceDisplay.Types.Cost);
        if (UpgradeSlider is not null)
        {
            // A wave has no fixed length, so it has no progress bar.
            UpgradeSlider.SceneObject.Active = progress.IsValid;
            DynamicText.GetDynamic("UTimer").SetEnabledGO(progress.IsValid);
            UpgradeSlider.SetWithoutEvent(progress.IsValid ? Scalar.Clamp01(progress.Progress) : 0);
            DynamicText.SetDynamic("UTimer", TimeSpan.FromSeconds(progress.IsValid ? (int)MathF.Ceiling(MathF.Max(progress.Remaining, 0)) : 0),
                TextExt.TimeFormat.ColonHhMMSS);
        }
        // The work itself attracts no sleepers. Only a wave does.
        DynamicText.SetDynamic("WorkNote", progress.IsValid ? "The beacon is at work." : "The beacon is at work. Keep them off it.");
        var isBusy = progress.IsValid || world.BattleSystem?.GetBattleResult(segment) == BattleSystem.Results.InProgress;
        var waves = segment.BattleConfiguration?.Waves.Length ?? 0;
        SetActivePanel(isBusy ? UpgradingPanel : (world.BattleSystem?.GetUnlockedLevel(segment) ?? 0) < waves ? UpgradePanel : MaxedPanel);
        if (BtnBeginBattle is null)
            return;
        DynamicText.SetDynamic("BattleCue", isBusy ? "Active" : "Begin");
        BtnBeginBattle.Interactable = !isBusy;
        if (Pace.IsDue(this))
            UpdateNote(BaseStep.FindBeforeWave(world, segment), BaseStep.FindWanted(segment), segment.GetMegaTurret() is { IsPowered: true });
        DynamicText.SetDynamic("BattleNote", _note);
    }

    /// <summary>
    /// Writes what the player should do before the next wave. He can call the wave all the same, unless the base lacks the turret
    /// that it requires.
    /// </summary>
    private void UpdateNote(BaseStep? step, string? wanted, bool isLastNight)
    {
        if ((step, wanted, isLastNight) == _shown)
            return;
        _shown = (step, wanted, isLastNight);
        _note = step is not { } first ? isLastNight ? LastNightNote : BattleNote
            : (wanted is null ? "Your turrets are few for this wave." : $"This beacon calls the wave only when the base has its {wanted}.")
                + $"\n{first.Title} first.";
    }

    private void SetActivePanel(UITab? tab)
    {
        if (ReferenceEquals(tab, _activePanel.Value))
            return;
        _activePanel.Value?.NavigateTo(null);
        _activePanel.Set(tab);
        tab?.NavigateToSelf();
    }

    private async System.Threading.Tasks.ValueTask UpdateTap()
    {
        if (PlayUI?.TapIndicator is not { } reference || await reference is not { } indicator)
            return;
        // The panel may have opened or closed while the indicator was loading.
        if (_wantsTap && _tapInstance is null && BtnBeginBattle.IsAlive())
            _tapInstance = indicator.AddTarget(BtnBeginBattle.RectTransform);
        else if (!_wantsTap && _tapInstance is not null)
        {
            indicator.RemoveTarget(_tapInstance);
            _tapInstance = null;
        }
    }
}
