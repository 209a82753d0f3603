using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The panel of a building that calls a boss to its base.</summary>
public class UIBuildingBeacon : UIBuildingPanel
{
    private string _invitation = "";

    public BaseSegment? Segment { get; set; }

    /// <summary>The button that calls the boss. Disabled during a battle, and when no wave is left.</summary>
    public Button? LureButton;

    private BattleSystem? Battles => Segment?.World?.BattleSystem;

    /// <summary>
    /// Whether another wave can be called. After the last one, a victory would raise the base beyond its highest level.
    /// </summary>
    private bool HasWave => Segment is { BattleConfiguration: { } battle } segment && segment.Level < battle.Waves.Length;

    private bool IsFighting => Segment is { IsInBattle: true };

    private string Cue => Segment?.BattleConfiguration is null ? "There is no beast to defeat at this location."
        : IsFighting ? "It has been heard. Hold the beacon!"
        : !HasWave ? "This beast has been defeated!"
        : _invitation;

    /// <summary>The name of the building, so that the player doesn't confuse it with the beacon of the base.</summary>
    private string Title => DisplayName ?? "";

    public override void InitialiseAndShow(Component? component)
    {
        if (component is not EBuilding building)
            return;
        base.InitialiseAndShow(component);
        Segment = building.Segment;
        _invitation = $"Activating the {building.Name} will lure the next wave to your base. It must be defeated.";
        ShowState();
        DynamicText.Push();
    }

    public void BeginLureBoss() => Lure().Forget();

    /// <summary>Shows the warning before a wave. When no wave can be called, tells the player why.</summary>
    public void ShowInformation() => PlayUI?.ShowMessage(Title, HasWave && !IsFighting ? UIBaseSegmentStatus.BattleWarning : Cue);

    protected override void OnAfterFrame()
    {
        ShowState();
        base.OnAfterFrame();
    }

    private void ShowState()
    {
        DynamicText.SetDynamic("Cue", Cue);
        LureButton?.Interactable = HasWave && !IsFighting;
    }

    private static string Warn(BaseSegment segment) =>
        segment.World is { } world && BaseStep.FindBeforeWave(world, segment) is { } step ? $" Your turrets are few for it. {step.Title} first." : "";

    private async ValueTask Lure()
    {
        if (Segment is not { } segment || Battles is not { } battles || !HasWave)
            PlayUI?.ShowMessage(Title, "Unable to begin boss battle from this location.");
        else if (IsFighting)
            ShowInformation();
        else if (PlayUI?.DLG_ConfirmRef is { } reference && await reference is { } box
            && await box.Begin(Title, $"Are you ready to lure the next wave?{Warn(segment)}", "Accept") && segment.IsAlive())
            BeginWave(segment, battles.GetUnlockedLevel(segment));
    }
}
