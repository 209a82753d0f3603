using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The panel of a building that calls a beast to its base.</summary>
public class UIBuildingBeacon : UIBuildingPanel
{
    private const string Title = "Beacon Activation";

    public BaseSegment? Segment { get; set; }

    /// <summary>Dead where no beast is left to come.</summary>
    public Button? LureButton;

    private BattleSystem? Battles => Segment?.World?.BattleSystem;

    /// <summary>A win without a wave of its own would raise the base beyond its last level.</summary>
    private bool HasWave => Segment is { BattleConfiguration: { } battle } segment && segment.Level < battle.Waves.Length;

    public override void InitialiseAndShow(Component? component)
    {
        if (component is not EBuilding building)
            return;
        base.InitialiseAndShow(component);
        Segment = building.Segment;
        DynamicText.SetDynamic("Cue",
            Segment?.BattleConfiguration is null ? "There is no beast to defeat at this location."
            : !HasWave ? "This beast has been defeated!"
            : "Activating this beacon will lure a beast to your base. It must be defeated.");
        DynamicText.Push();
        LureButton?.Interactable = HasWave;
    }

    public void BeginLureBoss() => Lure().Forget();

    public void ShowInformation() => PlayUI?.ShowMessage(Title, UIBaseSegmentStatus.BattleWarning);

    private async ValueTask Lure()
    {
        if (Segment is not { } segment || Battles is not { } battles || !HasWave)
            PlayUI?.ShowMessage(Title, "Unable to begin boss battle from this location.");
        else if (PlayUI?.DLG_ConfirmRef is { } reference && await reference is { } box
            && await box.Begin(Title, "Are you ready to lure the beast?", "Accept") && segment.IsAlive())
            battles.BeginBattle(segment, battles.GetUnlockedLevel(segment));
    }
}
