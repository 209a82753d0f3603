using Kelmora.Bases;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Tests.Game;
using Kelmora.Tests.Input;
using Kelmora.Units;

namespace Kelmora.Tests.Menus;

/// <summary>The map of the game as it is shipped: what it shows, and where its icons lead.</summary>
public sealed class MapTests : IDisposable
{
    private readonly AuthoredGame _game = new();
    private readonly Hands _hands;

    public MapTests()
    {
        _hands = new(_game);
        _game.Start();
        _game.AwaitView();
        // Without the story no speaker and no film moves the view.
        World.MissionSystemV2!.BeginUnload();
        World.MissionSystemV2.SceneObject.Active = false;
        _game.RunUntil(() => Hud is { ViewMode: UIPlay.ViewModes.Explore, TimeSinceViewMode: > 3 });
        Bases[0].Activators[0].Construction.ForceBuildPoints();
        _game.RunUntil(() => Bases[0].IsPowered && BusyChannel.Default.CurrentBusyId == 0);
    }

    private static UIPlay Hud => UIPlay.Instance!;
    private static UIMapView Map => Hud.MapView!.ResolveObject()!;
    private static World World => AuthoredGame.Play.World!;
    private static List<BaseSegment> Bases => World.BaseSegmentSystem!.BaseSegments;

    public void Dispose()
    {
        _game.Dispose();
        _hands.Dispose();
    }

    [Fact]
    public void The_map_frames_the_known_land_and_holds_the_rest_of_the_game_back_only_while_it_is_open()
    {
        World.TimeOfDay!.SetTime(0);
        _game.Step();
        var night = Atmosphere.Current.AmbientSky;
        Open(() => Hud.ShowBases());
        Assert.True(Atmosphere.Current.AmbientSky.G > night.G * 1.5f, "The map must be bright enough by night.");
        Assert.True(World.ZombieSystem!.IsLowQualityMode);
        Assert.Equal(Busy.Id_MapCoordinator, BusyChannel.Default.CurrentBusyId);
        var window = Map.Canvas!.ScreenRect(Map.Map!.Map!);
        foreach (var known in (Vector3[])[Bases[0].Position, World.Squad!.GetPosition(), Bases[0].Position + new Vector3(-29, 0, 0),
            Bases[0].Position + new Vector3(29, 0, 0)])
            Assert.True(window.Contains(CameraManager.FindMainCamera()!.WorldToScreen(known with { Y = 0 }).AsVector2()), $"{known} is out of the map.");
        Assert.Contains("View\nShore", AuthoredGame.Read("UIMapView"));
        Assert.Contains("Locked\n-", AuthoredGame.Read("UIMapView"));

        Assert.True(Hud.SendBack());
        Assert.Equal(UIPlay.ViewModes.Explore, Hud.ViewMode);
        _game.Run(0.5);
        Assert.Equal(night.G, Atmosphere.Current.AmbientSky.G, 0.01f);
        _game.Run(0.5);
        // A message that waited may be open by now.
        Assert.Equal((false, false, true),
            (Map.SceneObject.Active, World.ZombieSystem.IsLowQualityMode, BusyChannel.Default.CurrentBusyId < Busy.Id_MapCoordinator));

        // The row of a dark base names what wakes it, and not the steps before that.
        Bases[1].SetMode(BaseSegment.Modes.Activated);
        Bases[2].SetMode(BaseSegment.Modes.Activated);
        Open(() => Hud.ShowBases());
        Assert.Contains("Locked\nNext: fuse Welders at Hilltop, level 4", AuthoredGame.Read("UIMapView"));
    }

    [Fact]
    public void The_lists_turn_round_where_they_are_when_the_map_is_closed_while_it_opens_and_opened_while_it_closes()
    {
        Hud.SetViewMode(UIPlay.ViewModes.Map);
        _game.Run(0.35);
        var place = Map.ControlsPanel!.Pivot.Y;
        Assert.InRange(place, 0.2f, 0.8f);
        foreach (var (mode, seconds) in ((UIPlay.ViewModes, double)[])[(UIPlay.ViewModes.Explore, 0.3), (UIPlay.ViewModes.Map, 1)])
        {
            Hud.SetViewMode(mode);
            for (var i = 0; i < seconds * 60; i++, _game.Step())
            {
                Assert.InRange(Map.ControlsPanel.Pivot.Y - place, -0.1f, 0.1f);
                place = Map.ControlsPanel.Pivot.Y;
            }
        }
        Assert.Equal(0, place);
    }

    [Fact]
    public void An_icon_lies_on_its_place_and_a_press_on_bare_land_leads_to_the_base_there()
    {
        Open(() => Hud.ShowBases());
        var map = Map.Map!;
        var beacon = Assert.Single(map.Icons, icon => icon.Item is EBaseActivator);
        var place = Map.Canvas!.ScreenRect(beacon.RectTransform).Center;
        var seen = CameraManager.FindMainCamera()!.WorldToScreen(Bases[0].Activators[0].Position with { Y = 0 }).AsVector2();
        Assert.InRange(Vector2.Distance(place, seen), 0, 2);
        Assert.Equal(1.5f, beacon.Transform.LocalScale.X, 2);

        // The map can't be pulled, and an attempt to do so does not close it.
        _hands.MoveMouse(place + new Vector2(0, -60));
        _game.Step(2);
        _hands.Press(MouseButton.Left);
        _game.Step(2);
        _hands.MoveMouse(place + new Vector2(60, -90));
        _game.Step(2);
        _hands.Release(MouseButton.Left);
        _game.Run(1);
        Assert.Equal(UIPlay.ViewModes.Map, Hud.ViewMode);

        _hands.ClickAt(place + new Vector2(0, -60), 0.03);
        Assert.Equal((UIPlay.ViewModes.Base, Bases[0]), (Hud.ViewMode, Hud.ActiveSegment));

        // The icon of a squad far in the south lies above the buttons at the foot of the map.
        World.Soldier!.Transform.Position = World.Soldier.Position with { Z = 1 };
        Open(() => Hud.ShowBases());
        var sign = map.Icons.Single(icon => icon.Item == World.Soldier);
        Assert.False(Map.Canvas!.ScreenRect(Map.BasesTab!.TabConfig.Button!.RectTransform).YMax > Map.Canvas.ScreenRect(sign.RectTransform).YMin);

        // An attack on the squad is reported on the map, too.
        World.Soldier.DeltaHitPoints(-World.Soldier.MaxHitPoints * 2 / 3);
        _game.Run(0.2);
        Assert.StartsWith("Sleepers are at your squad", Hud.ToolAlertUI!.ResolveObject()!.Text!.Value);

        // A dark base has no icon, but a press on it counts before any icon near it.
        _hands.ClickAt(CameraManager.FindMainCamera()!.WorldToScreen(Bases[1].Position with { Y = 0 }).AsVector2());
        Assert.Equal(UIPlay.ViewModes.Map, Hud.ViewMode);
        var hint = Hud.ToolAlertUI!.ResolveObject()!;
        Assert.StartsWith("A base without a light.", hint.Text!.Value);
        Assert.InRange(Vector2.Distance(Map.Canvas.ScreenRect(hint.SceneObject.Rect()).Center,
            CameraManager.FindMainCamera()!.WorldToScreen(Bases[1].Position with { Y = 0 }).AsVector2()), 0, 120);

        // An icon without a place to go to says what it is, or leads to the base around it.
        var journal = (ELoreCache)UILoreHistory.FindCollection(World)!.Collections[0].Activatables[1];
        journal.SetActivated(true);
        Open(() => Hud.ShowBases());
        map.SelectItem(map.Icons.First(icon => icon.Item == journal));
        _game.Step(2);
        Assert.Equal((UIPlay.ViewModes.Map, $"{journal.Lore!.Name}. You have read it."), (Hud.ViewMode, Hud.ToolAlertUI!.ResolveObject()!.Text!.Value));
        Map.CloseMap();
        journal.Transform.Position = Bases[0].Activators[0].Position;
        Open(() => Hud.ShowBases());
        map.SelectItem(map.Icons.First(icon => icon.Item == journal));
        _game.Step(2);
        Assert.Equal((UIPlay.ViewModes.Base, Bases[0]), (Hud.ViewMode, Hud.ActiveSegment));
    }

    [Fact]
    public void A_press_on_the_small_map_opens_the_large_one()
    {
        AuthoredGame.LeaveBeach();
        Hud.SetViewMode(UIPlay.ViewModes.Explore);
        _game.Run(1);
        var small = Hud.SceneObject.GetBelow<UIMiniMapMenu>(includeOff: true)!;
        small.ToggleOpen();
        _game.Run(0.5);
        _hands.ClickAt(small.Canvas!.ScreenRect(small.Map!.Rect()).Center + new Vector2(-20, 15), 0.03);
        Assert.Equal(UIPlay.ViewModes.Map, Hud.ViewMode);
    }

    [Fact]
    public void Journals_are_listed_with_the_first_one_that_is_found_and_only_found_ones_open()
    {
        var all = UILoreHistory.FindCollection(World)!.Collections[0].Activatables;
        Open(() => Hud.ShowBases());
        Assert.False(Map.JournalsTab!.IsAvailable);
        all[1].SetActivated(true);
        _game.Run(0.2);
        Assert.True(Map.JournalsTab.IsAvailable);
        Map.JournalsTab.NavigateToSelf();
        _game.Run(0.5);
        var rows = new List<UILoreEntry>();
        Map.SceneObject.GetBelow(rows);
        Assert.Equal(all.Length, rows.Count);
        all[2].SetActivated(true);
        _game.Run(0.1);
        Assert.Equal(["Not Found", ((ELoreCache)all[1]).Lore!.Content, ((ELoreCache)all[2]).Lore!.Content],
            rows[..3].Select(row => row.DynamicText.GetDynamic("State").GetTextItems()[0].Value));
        rows[0].Open();
        _game.Run(0.2);
        Assert.False(AuthoredGame.IsShown("DLG_LoreCache"));
        rows[1].Open();
        _game.Run(0.2);
        Assert.Contains(((ELoreCache)all[1]).Lore!.Content, AuthoredGame.Read("DLG_LoreCache"));
    }

    [Fact]
    public void At_the_firing_range_a_finger_drags_the_aim_a_click_shoots_and_a_refusal_leaves()
    {
        var range = Scenes.FindObject("Tin Alley")!.Get<EFiringRange>()!;
        var page = range.FiringRangeUI!.ResolveObject()!;
        World.Soldier!.WarpToPosition(range.StandPivot.Position);
        page.InitialiseAndShow(range, World.Soldier);
        _game.RunUntil(() => range.Dummies.Any(dummy => dummy.State == EFiringRangeItem.States.Risen));
        var aim = range.Aim;
        _hands.TouchDown(0, new(400, 300));
        _game.Step(2);
        // The finger moves an inch to the right.
        _hands.TouchMove(0, new(400 + InputDevice.FallbackDotsPerInch, 300));
        _game.Step(2);
        _hands.TouchUp(0, new(400 + InputDevice.FallbackDotsPerInch, 300));
        _game.Step(2);
        Assert.Equal(2, Vector3.Distance(aim, range.Aim), 2);
        Assert.Equal(0, range.Scoring.DivScore);

        // The mouse need not drag the aim: a clicked dummy is hit.
        var risen = range.Dummies.Single(dummy => dummy.State == EFiringRangeItem.States.Risen);
        _game.Run(0.5);
        _hands.MoveMouse(range.Camera!.WorldToScreen(risen.Transform.Position + Vector3.UnitY).AsVector2());
        _game.Step(2);
        _hands.Press(MouseButton.Left);
        _game.Step(2);
        _hands.Release(MouseButton.Left);
        _game.RunUntil(() => range.Scoring.DivScore == 1);

        range.ScoreHistory = new(0.9f, 0.756f);
        page.NotifyComplete();
        // One shot too many does not answer the question.
        _game.Run(0.2);
        Assert.False(AuthoredGame.IsShown("DLG_Confirm"));
        _game.Run(1);
        Assert.Contains("You received an average accuracy of 76%. Try again?", AuthoredGame.Read("DLG_Confirm"));
        Assert.Contains("76%", AuthoredGame.Read("UIFiringRange"));
        Hud.DLG_ConfirmRef!.ResolveObject()!.Reject();
        _game.Run(0.2);
        Assert.Equal((false, true), (page.IsActive, range.Session is null));

        // An attack on the squad closes the page and the question; and no gift opens under a shot that is meant for a tin.
        page.InitialiseAndShow(range, World.Soldier);
        World.BaseSegmentSystem!.BaseSegments[0].StoreContext!.OwedGifts++;
        _game.Run(1);
        Assert.False(AuthoredGame.IsShown("DLG_BaseSegmentBonus"));
        page.NotifyComplete();
        _game.Run(1.5);
        Assert.Equal((true, true), (page.IsActive, AuthoredGame.IsShown("DLG_Confirm")));
        World.Squad!.Soldiers[^1].IssueDamage(new DamageEvent(1, default, default, default));
        _game.Run(0.2);
        Assert.Equal((false, false), (page.IsActive, AuthoredGame.IsShown("DLG_Confirm")));
        // No gift opens at once after the attack, either, because the player shoots at his attacker.
        _game.Run(2);
        Assert.False(AuthoredGame.IsShown("DLG_BaseSegmentBonus"));
        _game.RunUntil(() => AuthoredGame.IsShown("DLG_BaseSegmentBonus"), 5);
    }

    private void Open(Action open)
    {
        open();
        // The view moves to the map.
        _game.Run(1.5);
        Assert.Equal(UIPlay.ViewModes.Map, Hud.ViewMode);
    }
}
