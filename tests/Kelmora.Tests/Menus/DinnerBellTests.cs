using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Hud;
using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Menus;

public sealed class DinnerBellTests
{
    /// <summary>Past the last wave the bell would raise the base beyond its last level.</summary>
    [Fact]
    public void The_bell_calls_only_the_waves_that_are_left()
    {
        using var game = new AuthoredGame();
        game.Start();
        AuthoredGame.LeaveBeach();
        AuthoredGame.LightFirstBase();
        game.RunUntil(() => UIPlay.Instance!.ViewMode is not UIPlay.ViewModes.Cinematic and not UIPlay.ViewModes.None, atMost: 30);
        var (world, hud) = (AuthoredGame.Play.World!, UIPlay.Instance!);
        var (shore, battles) = (world.BaseSegmentSystem!.BaseSegments[0], world.BattleSystem!);
        hud.BeginViewSegment(shore);
        game.Run(1);
        var bell =
            shore.Slots.OfType<ESlotBuilding>()
                .First(slot => !slot.HasBoundItem && slot.GetIsAvailable() && slot.AcceptsEntity(Buildings.Find(Buildings.DinnerBell)))
                .ForceBuild(Buildings.Find(Buildings.DinnerBell), enableConstruction: false).Instance!;
        world.Selection!.SelectEntity(bell, append: false);
        game.Run(1);
        var panel = hud.CommandUI!.GetObjectNoLoad()!.SceneObject.GetBelow<UIBuildingBeacon>(includeOff: true)!;
        Assert.Equal((true, true), (panel.IsActive, panel.LureButton!.Interactable));

        panel.BeginLureBoss();
        game.Run(1);
        hud.DLG_ConfirmRef!.GetObjectNoLoad()!.Accept();
        game.Run(1);
        // The panel is closed, so that the wave is seen, and the view shows all of it.
        Assert.Equal((true, false, shore.Stages!.BattleStageId),
            (BattleSystem.IsActive(battles.GetBattleResult(shore)), panel.IsActive, shore.Stages.CurrentStageId));
        world.Selection.SelectEntity(bell, append: false);
        game.Run(1);
        Assert.False(panel.LureButton.Interactable);
        // During the wave the button refuses at once, and asks no question.
        panel.BeginLureBoss();
        game.Run(1);
        Assert.Equal((false, true), (AuthoredGame.IsShown("DLG_Confirm"), AuthoredGame.IsShown("DLG_Message")));

        shore.Activators[0].IssueDamage(new DamageEvent(100_000, default, default, default));
        game.Run(3);
        Assert.Equal(BattleSystem.Results.Failure, battles.GetBattleResult(shore));
        shore.SetLevel(shore.BattleConfiguration!.Waves.Length);
        panel.BeginLureBoss();
        game.Run(1);
        Assert.False(BattleSystem.IsActive(battles.GetBattleResult(shore)));
        Assert.Contains("Unable to begin", AuthoredGame.Read("DLG_Message"));
        panel.InitialiseAndShow(bell);
        Assert.False(panel.LureButton.Interactable);
        panel.ShowInformation();
        game.Run(1);
        Assert.Contains("has been defeated", AuthoredGame.Read("DLG_Message"));
    }
}
