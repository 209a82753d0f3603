/*
 * Offers two ways to a higher level: an upgrade that is paid for, and a wave that has to be held.
 * UpgradeBase makes sure that no upgrade is running, takes the price and then starts the work.
 * BeginBattleWave starts CallWave without waiting for it; CallWave goes through the reasons to
 * refuse and asks the player only when none applies.
 */
using System.Threading.Tasks;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

// Raises the level of a base: for a price and some time, or by holding a wave.
public partial class UIBaseSegmentStatus
{
    private const string Beacon = "Beacon Activation";

    /// <summary>The warning before the player calls a wave.</summary>
    internal const string BattleWarning = "Make sure you are ready! If they put the lamp out, call them again. Nothing else is lost.";

    private const string BattleNote =
        "The light attracts the horde. Hold the beacon, and the base gains a power level. If they get through, you can call them again.";

    private const string LastNightNote = "The great lamp calls everybody who sleeps. Hold this night, and the ferry comes home.";

    /// <summary>Called by the button with the price.</summary>
    public void UpgradeBase()
    {
        // Without a price, or with an empty one, there is nothing to buy, and the click has no
        // effect.
        if (GetUpgradeCost() is not { IsNone: false } price || Segment is not { World: { Play: { } play, UpgradeSystem: { } upgrades } } segment)
            return;
        // This is tested before Consume, so a click during a running upgrade costs nothing. The
        // work begins only if Consume returns true.
        if (upgrades.IsUpgrading(segment, segment.Level))
            Log.Error($"Already upgrading {segment}");
        else if (play.Consume(price))
            upgrades.BeginUpgrade(segment, segment.Level);
        else
            PlayUI?.ShowInsufficientCost(segment, price);
    }

    public void ShowBattleInformation() => PlayUI?.ShowMessage(Beacon, BattleWarning);

    /// <summary>Called by the button "Begin".</summary>
    public void BeginBattleWave() => CallWave().Forget();

    /// <summary>Called when the player clicks the button while it is disabled.</summary>
    public void RefuseBattleWave() => PlayUI?.ShowRefusal("Not now. Something is under way here.", BtnBeginBattle!.Transform);

    private async ValueTask CallWave()
    {
        // The hint goes away even when the wave is then refused.
        SetTapIndicatorEnabled(false);
        if (Segment is not { World.BattleSystem: { } battles } segment || PlayUI is not { } hud)
            return;
        var level = battles.GetUnlockedLevel(segment);
        // The first reason that applies ends the chain. The dialogue comes last and may stay open
        // for a while, so the base is checked once more for being alive before the wave begins.
        // The local segment keeps the wave at the base for which the player was asked.
        if (segment.BattleConfiguration is not { } configuration)
            hud.ShowMessage(Beacon, "Unable to battle from this location.");
        else if (battles.GetBattleResult(segment) == BattleSystem.Results.InProgress)
            hud.ShowMessage("Battle Active", "A battle has already started.");
        else if (configuration.GetWaveConfig(level) is null)
            hud.ShowMessage(Beacon, "No wave available.");
        else if (BaseStep.FindWanted(segment) is not null)
            hud.ShowMessage(Beacon, $"You must first upgrade your defenses. {_note}");
        else if (hud.DLG_ConfirmRef is { } reference && await reference is { } box
            && await box.Begin("Power Up", "Attract the horde to try and increase your power level?", "Accept") && segment.IsAlive())
            BeginWave(segment, level);
    }
}
