using Kelmora.Bases;
using Kelmora.Content;
using Kelmora.Content.Kinds;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Store;
using Kelmora.Tests.Game;
using Kelmora.Units;
using Kelmora.WorldLogic;

namespace Kelmora.Tests.Missions;

/// <summary>Challenges, supplies and remarks in the game as it is shipped.</summary>
public sealed class TrialsTests : IDisposable
{
    private readonly AuthoredGame _game = new();

    public TrialsTests()
    {
        _game.Start();
        World.MissionSystemV2!.BeginUnload();
    }

    private static World World => AuthoredGame.Play.World!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Progress_in_challenges_is_counted_announced_once_and_kept_after_a_restart()
    {
        var told = new List<string>();
        Follow();
        AuthoredGame.LightFirstBase();
        // The soldiers would add kills of their own.
        World.Squad!.DisableAutoAttack = true;
        var zombies = World.ZombieSystem!;
        var runner = Array.FindIndex(zombies.Templates, template => template.Type!.Name == "Runner");
        for (var i = 0; i < 51; i++)
        {
            var sleeper = zombies.PackZombieId(zombies.AddZombie(World.Soldier!.Position, 0, zombies.CreateZombieSeed(runner)));
            World.NotifyZombieKilled(i < 50 ? World.Soldier : default(GenericTarget), sleeper);
        }
        _game.Run(0.5);
        Assert.Equal(["Landlord 1", "By hand 1", "Light sleepers 1"], told);

        _game.Close(TimeSpan.FromMinutes(1));
        _game.Start();
        told.Clear();
        Follow();
        _game.Run(0.5);
        Assert.Empty(told);
        Assert.Equal((51u, 50), (World.ChallengeSystem!.Statistics.TotalZombiesKilled, World.ChallengeSystem.Statistics.PlayerZombieKillCount));
        Assert.Equal(["By hand", "Light sleepers", "Landlord"], World.ChallengeSystem.Challenges.Where(each => each.IsStarted).Select(each => each.Name));

        void Follow() => World.ChallengeSystem!.OnChallengeProgress += challenge => told.Add($"{challenge.Name} {challenge.CurrentTask}");
    }

    [Fact]
    public void The_squad_fetches_a_supply_chest()
    {
        var system = World.MissionSystemV2!;
        var supply = system.FindMission("supply")!;
        system.BeginMission(supply, MissionInstanceV2.MissionStates.Condition);
        var drop = (MissionSupplyDrop.SupplyInstance)system.GetMissionInstance(supply)!;
        var chest = drop.SupplyPickup!;
        chest.Transform.Position = World.Soldier!.Position + new Vector3(3, 0, 0);
        _game.RunUntil(() => Coordinator.DialogueUI?.GetIsActive() == true);
        Coordinator.DialogueUI!.SkipDialogue();
        World.Squad!.AppendTask(new TaskInteract(chest), cancelExisting: true, playEffects: true);
        var reveal = AuthoredGame.Game.PlayUI!.ChestRevealRef!.ResolveObject()!;
        _game.RunUntil(() => reveal.IsActive, 20);
        Expect.More(reveal.ItemPivot!.ChildCount, 0);
        Assert.Equal(1, AuthoredGame.Play.Store_Inventory!.GetPurchase(Assets.Find<StoreItem>("Hard hat")!).TiersPurchased);
        Assert.False(chest.SceneObject.Active);
        // The first click opens the chest, and the next one closes it.
        reveal.Tapped();
        _game.Run(2, 20);
        Assert.True(reveal.IsActive);
        reveal.Tapped();
        _game.RunUntil(() => !reveal.IsActive, 1);
        _game.RunUntil(() => system.GetIsMissionComplete(supply));
        _game.RunUntil(() => !chest.IsAlive());
    }

    [Theory]
    [InlineData(Weapons.Rifle, Weapons.Sprayer)]
    [InlineData(Weapons.HotLamp, Weapons.HotLamp)]
    public void A_found_weapon_is_put_on_unless_the_one_in_hand_is_dearer(string held, string then)
    {
        var (system, bag) = (World.MissionSystemV2!, AuthoredGame.Play.Store_Inventory!);
        var supply = system.FindMission("supply")!;
        for (var i = 0; i < 3; i++)
            bag.ForcePurchase(Assets.Find<StoreItemKv>("Hard hat")!);
        World.Squad!.TryToEquip(Assets.Find<EI_Weapon>(held)!);
        system.BeginMission(supply, MissionInstanceV2.MissionStates.Condition);
        ((MissionSupplyDrop.SupplyInstance)system.GetMissionInstance(supply)!).SupplyPickup!.SetActivated(true);
        _game.RunUntil(() => Coordinator.DialogueUI?.GetIsActive() == true);
        Coordinator.DialogueUI!.SkipDialogue();
        _game.RunUntil(() => bag.GetPurchase(Assets.Find<EI_Weapon>(Weapons.Sprayer)!).IsPurchased, 30);
        Assert.Equal(then, World.Soldier!.Weapon!.Name);
    }

    [Fact]
    public void A_supply_drop_is_announced_once_even_when_the_game_is_closed()
    {
        // A remark on a base that wakes to take in a reward would count as the announcement.
        AuthoredGame.Play.DialogueManager!.Enabled = false;
        foreach (var mission in World.MissionSystemV2!.AllMissions)
            World.MissionSystemV2.MarkMissionComplete(mission);
        for (var wait = 0; wait < 800 && Coordinator.DialogueUI?.GetIsActive() != true; wait++)
            _game.Run(1, 10);
        Assert.True(Coordinator.DialogueUI!.GetIsActive());
        Coordinator.DialogueUI.SkipDialogue();
        _game.Run(10, 10);
        _game.Close(TimeSpan.FromMinutes(1));
        _game.Start();
        _game.Run(5, 10);
        Assert.NotNull(World.MissionSystemV2!.GetMissionInstance(World.MissionSystemV2.FindMission("supply")));
        Assert.NotEqual(true, Coordinator.DialogueUI?.GetIsActive());
        // The chest lies there for minutes, and nothing may wait for that long.
        Assert.Equal(0, BusyChannel.Default.CurrentBusyId);
    }

    [Fact]
    public void The_first_balloon_is_pointed_out_once()
    {
        var system = World.MissionSystemV2!;
        system.BeginStartingMissions();
        var balloons = Scenes.FindObject("Balloons")!.Get<SatelliteManager>()!;
        var wages = system.FindMission("radio")!;
        Assert.Equal(MissionInstanceV2.MissionStates.Condition, system.GetMissionInstance(wages)!.State);
        balloons.EnableSatellites = null;
        balloons.CreateInstance(World.Soldier!.Position + new Vector3(0, 7, 0), new(1, 0, 1));
        _game.Run(0.1);
        Assert.Equal(MissionInstanceV2.MissionStates.TasksComplete, system.GetMissionInstance(wages)!.State);
        // The mission is not in the list, because there is nothing to begin.
        var listed = new List<MissionInstanceV2>();
        AuthoredGame.Game.PlayUI!.ExplorePanel!.ResolveObject()!.MissionSelect!.FillMissions(listed);
        Assert.DoesNotContain(listed, mission => ReferenceEquals(mission.Mission, wages));
        // The balloon follows the view until the player has caught one.
        var balloon = balloons.Flying[0];
        for (var i = 0; i < 2; i++)
        {
            _game.Run(20);
            var place = CameraManager.FindMainCamera()!.WorldToScreen(balloon.Position).AsVector2() / InputState.Screen.Size;
            Assert.True(place.X is > 0.3f and < 0.9f && place.Y is > 0.3f and < 0.8f, $"{place}");
            balloon.Transform.Position += new Vector3(80, 0, 0);
        }
        Assert.False(system.GetIsMissionComplete(wages));
        balloon.Tap();
        _game.RunUntil(() => system.GetIsMissionComplete(wages), 40);
        Assert.Empty(_game.Log.Errors);
    }

    /// <summary>Every remark on a turret names one that exists, comes only when that turret can be had, and compiles.</summary>
    [Fact]
    public void Every_remark_can_be_said()
    {
        var voices = AuthoredGame.Play.DialogueManager!;
        // A text that is missing from the list is never said.
        Assert.Equal(
            typeof(AuthoredWorld).Assembly.GetManifestResourceNames().Select(static name => name.Replace('\\', '/'))
                .Where(static name => name.Contains("en/voices/turrets/")).Select(static name => name.Split('/', '.')[^2]).Order(),
            voices.TurretDialogue.Select(static remark => remark.ToString().Split('/')[^1]).Order());
        for (var i = 0; i < voices.TurretMeta.Length - 1; i++)
        {
            var remark = voices.TurretDialogue[i].ToString().Split('/')[^1];
            var kind = AuthoredGame.Play.TurretTypes!.OfType<ETurret>()
                .SingleOrDefault(turret => remark.Replace('-', ' ').Equals(turret.Name, StringComparison.OrdinalIgnoreCase));
            Assert.True(kind is not null, $"No turret is called like the remark \"{remark}\": one about the Arc lamp has to be called \"arc-lamp\".");
            var level = voices.TurretMeta[i].TurretLevel - kind.GlobalLevel;
            Assert.True(level is > 0.01f and < 0.6f,
                $"\"{remark}.txt\" waits for turrets {level} levels above a {kind.Name}. It has to begin with #pragma turret(\"{kind.Name}\", …), with weaker turrets behind.");
        }
        var levels = Array.ConvertAll(voices.TurretMeta[..^1], static needs => needs.TurretLevel);
        Assert.Equal(levels.Order(), levels);
        Assert.Equal(0, voices.TurretMeta[^1].MegaLevel);

        var compiler = new TurretLevelDialogueCompiler(voices);
        foreach (var segment in World.BaseSegmentSystem!.BaseSegments)
            if (segment.Dialogue is { } own)
                foreach (var channel in (DialogueChannel[])[own.BaseActivated, own.BaseBeginWave, own.BaseEndWaveSuccess, own.BaseEndWaveFailure])
                    foreach (var line in channel.Dialogue![0].Dialogue!)
                        Assert.True(!line.IsValid || compiler.Compile(line) is not null, line.ToString());
        Assert.Empty(_game.Log.Errors);
    }

    [Fact]
    public void A_new_turret_is_spoken_of_only_while_the_player_looks_at_its_base()
    {
        AuthoredGame.LightFirstBase();
        AuthoredGame.LeaveBeach();
        _game.Run(30);
        var (hud, shore) = (AuthoredGame.Game.PlayUI!, World.BaseSegmentSystem!.BaseSegments[0]);
        hud.BeginViewSquad(World.Squad!);
        foreach (var kind in (string[])["Popgun", "Stapler"])
        {
            var turret = AuthoredGame.Play.TurretTypes!.Buildings.OfType<ETurret>().First(turret => turret.Type!.Name == kind);
            var ring = shore.FindSlotFor(shore.Position, turret)!;
            AuthoredGame.Play.NotifyTurretCreated((ETurret)MonoEntityExt.Create(turret, ring, ring.GetPivot()));
        }
        _game.Run(10);
        Assert.False(IsSaid());
        hud.BeginViewSegment(shore);
        _game.RunUntil(IsSaid, 10);

        bool IsSaid() => hud.DialogueUI!.ResolveObject()!.Instances.Exists(static line => line.Parameters.Text.Contains("A Stapler"));
    }

    [Fact]
    public void A_card_shows_the_progress_of_a_challenge()
    {
        World.ChallengeSystem!.Statistics.BaseZombieKillCount = 1_500;
        World.ChallengeSystem.Statistics.BloomerDmg = 40;
        World.ChallengeSystem.NotifyStatChange();
        var menu = Scenes.FindObject("UIMainMenu")!.Get<UIMainMenu>()!;
        menu.NavigateToSelf();
        menu.SceneObject.GetBelow<UIMenuChallenges>(includeOff: true)!.NavigateToSelf();
        _game.Run(0.5);
        var cards = new List<UIChallengeItem>();
        menu.SceneObject.GetBelow(cards);
        Assert.Equal(World.ChallengeSystem.Challenges, cards.Select(card => card.Item));
        Assert.Equal(["Night porter", "Seated by turrets: 1,500 of 10,000.", "2 / 3"], Read(cards[2]));
        Assert.Equal(1_500f / 10_000, cards[2].SLDProgress!.Value, 1e-4f);
        Assert.Equal((cards[2].Colours.Unaffordable, 0), (cards[2].ColorItems[0].Color, cards[2].GrayscaleItems[0].Color.R));
        Assert.Equal(cards[3].Colours.Disabled, cards[3].ColorItems[0].Color);

        static IEnumerable<string> Read(UIChallengeItem card)
        {
            var texts = new List<Text>();
            card.SceneObject.GetBelow(texts);
            return texts.Select(text => text.Value);
        }
    }
}
