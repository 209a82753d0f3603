using Kelmora.Bases;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Mathematics;
using Kelmora.Missions;
using Kelmora.Rendering;
using Kelmora.ScriptingV2;
using Kelmora.Tests.Game;
using Kelmora.Units;
using Kelmora.WorldLogic;
using Kelmora.Zombies;

namespace Kelmora.Tests.Missions;

/// <summary>The functions that mission scripts can call, called words, in the game as it is shipped.</summary>
public sealed class WordTests : IDisposable
{
    private readonly AuthoredGame _game = new();
    private readonly MissionInstanceV2 _mission;

    public WordTests()
    {
        _game.Start();
        AuthoredGame.LightFirstBase();
        _game.Run(1);
        var system = World.MissionSystemV2!;
        system.BeginUnload();
        // The scripts of the test use the names that the first mission knows. The mission itself does not run.
        _mission = new MissionInstanceV2(system, system.FindMission("landing")!);
    }

    private static Play Play => AuthoredGame.Play;
    private static World World => Play.World!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_word_that_asks_returns_the_right_answer()
    {
        foreach (var (question, answer) in ((string, object?)[])
        [
            ("GetBaseCount(\"Activated\")", 1), ("GetBaseCount(\"Dark\")", null), ("IsTriggered($Shore)", true), ("IsTriggered($Hilltop)", false),
            ("GetBaseLevel($Shore)", 0f), ("GetBaseLevel()", 0f), ("GetMaxTurretLevel($Shore)", -1f), ("GetTurretLevel(\"Popgun\")", 0),
            ("GetPotentialTurretLevel($Shore)", 0f),
            ("GetBaseTurretCount($Shore)", 0), ("GetBaseCrateCount($Shore)", 1), ("GetBaseCrateCount($Hilltop, openable: true)", 0),
            ("GetBuildingCount(\"Mint\")", 0), ("GetBuilding(\"Mint\")", null), ("GetCanAfford(GetSlot(\"Mint\"))", true),
            ("GetIsUnbuilt(GetSlot(\"Mint\"))", true),
            ("GetIsBuilt(GetSlotByFileId(\"shore-t0\", $Shore))", true), ("GetSlotByFileId(\"none\", $Shore)", null), ("GetLevel($Shore)", 0),
            ("ActiveBattleCount()", 0), ("GetZombieCount($DuneSleepers, \"Alive\")", 0), ("GetZombieCount($DuneSleepers, \"alive\")", 0),
            ("GetMissionComplete($Self)", false), ("GetIsMissionFocused()", false), ("GetMissionIsActive($Self)", false), ("IsActivated($Shore)", true),
            ("IsAtLocation($Dune, $Dune)", true),
            ("IsAtLocation($Dune, $Shore, 5)", false), ("GetPurchaseCount(\"none\")", 0), ("IsCommandMenuActive(\"Nowhere\")", false),
            ("IsDialogBoxActive()", false),
        ])
        {
            Run($"float number = -5; number = {question}; Wait(9);", out var execution);
            var number = BitConverter.Int32BitsToSingle(execution.StackData[^1]);
            execution.ForceEnd();
            var wanted = answer switch { null => 0, bool isTrue => isTrue ? 1 : 0, int whole => whole, _ => (float)answer };
            Assert.True(number == wanted, $"{question} is {number}, not {wanted}.");
        }
        Assert.Empty(_game.Log.Errors);
    }

    /// <summary>Otherwise a mistyped name would only be noticed when the mission does not wait, or asks about another base.</summary>
    [Fact]
    public void A_name_that_a_word_can_do_nothing_with_is_reported_with_its_place()
    {
        foreach (var (script, mistake) in ((string, string)[])
        [
            ("Wait(1);\nIf(GetBaseLevel($Hiltop) > 1) { }", "mission(2,18): There is nothing called $Hiltop"),
            ("AwaitEnterArea($DuneAera);", "mission(1,17): There is nothing called $DuneAera"),
            ("AwaitActivated($DuneSleepers);", "mission(1,17): $DuneSleepers is no MonoEntity"),
            ("GetMissionComplete($Hilltop);", "mission(1,21): $Hilltop is no MissionV2"),
        ])
        {
            MissionCompiler.CompileRoutine(script, _mission);
            Assert.Equal([mistake], _game.Log.Errors);
            _game.Log.Clear();
        }
    }

    /// <summary>
    /// A word that changes something does so until its block ends. Then the change is undone, even when the thing is gone.
    /// </summary>
    [Fact]
    public void The_effect_of_a_word_ends_with_its_block()
    {
        var configuration = () => Play.Configuration;
        var offers = () => _mission.GetTaskOverrides().Count;
        var journals = World.DisplayCollections!.FindCollectionById("Lore")!;
        var hum = World.MissionSystemV2!.Sound_MissionBegin!;
        Name("Hum", hum);
        _game.RunUntil(() => Kelmora.Game.Instance!.PlayUI!.ExplorePanel!.ResolveObject() is not null);
        var prompts = Kelmora.Game.Instance!.PlayUI!.ExplorePanel!.Instance!.ButtonPrompts!;
        foreach (var (script, read) in ((string, Func<int>)[])
        [
            ("DisableMusic()", () => configuration().DisableMusicRef), ("AwaitBattleBegin()", () => configuration().DisableBeaconSpawnsRef),
            ("DisableCrates()", () => configuration().DisableCratesRef), ("QuickCrates()", () => configuration().QuickCratesRef),
            ("DisableMissionNotifications()", () => configuration().DisableMissionNotifRef),
            ("DisableMissionNotifications(false)", () => -configuration().DisableMissionNotifRef),
            ("EnableCrateIcons()", () => Kelmora.Game.Instance!.PlayUI!.Configuration.EnableCrateIconsRef),
            ("AlertMission()", () => _mission.IsAlerting ? 1 : 0),
            ("HelperInteractable($ShoreBeacon)", offers), ("HelperAttackZombies($DuneSleepers)", offers), ("AwaitTriggerBase($Hilltop)", offers),
            ("AwaitEnterArea($DuneArea)", offers), ("AwaitInteractWith($ShoreBeacon)", offers),
            ("SetTaskComplete(\"walk\")", () => _mission.GetIsTaskComplete(0) ? 1 : 0),
            ("ForceEnableDisplay(\"Lore\")", () => journals.DisplayMode == ActivatableDisplayCollection.DisplayModes.Always ? 1 : 0),
            ("PlaySoundLooping($Hum)", CountHums),
            ("AwaitButtonPrompt(\"Now\", $Dune)", () => prompts.IsConsumed("Now") ? 0 : 1),
        ])
        {
            Assert.True(read() == 0, script);
            Run($"{{ {script}; Wait(0.1); }} Wait(9);", out var execution);
            Assert.True(read() == 1, $"{script} does nothing.");
            execution.ForceEnd();
            Assert.True(read() == 0, $"{script} leaves something behind.");
        }
        Assert.Empty(_game.Log.Errors);

        int CountHums()
        {
            var sources = new List<AudioSource>();
            AudioManager.Instance!.SceneObject.GetBelow(sources);
            return sources.Count(source => source.IsPlaying && source.Loop && hum.Clips.Contains(source.Clip));
        }
    }

    /// <summary>The script goes on as soon as the event has happened, and not before.</summary>
    [Fact]
    public void A_word_that_waits_ends_with_its_event()
    {
        var system = World.MissionSystemV2!;
        var shortcut = system.GetMissionInstance(system.BeginMission(system.FindMission("shortcut"), MissionInstanceV2.MissionStates.Condition))!;
        _game.RunUntil(() => Kelmora.Game.Instance!.PlayUI!.DialogueUI!.ResolveObject() is not null);
        var speech = Coordinator.DialogueUI!;
        speech.BeginDialogue(new(null, "Scout", "Wait."));
        Texts.Add("en/inner", "EnableCrateIcons(); WaitForDialogue();");
        foreach (var (word, end) in ((string, Action)[])
        [
            ("AwaitGameAction(\"Base\")", () => Play.GameActions.BaseActionCount++),
            ("AwaitMissionActive(\"shortcut\")", shortcut.ForceActivateMission),
            ("InvokeScript(\"inner\")", speech.SkipDialogue),
            ("AwaitEnterArea($DuneArea)", () => World.Soldier!.Transform.Position = Scenes.FindObject("Dune")!.Transform.Position),
            ("AwaitTriggerBase($Hilltop)", World.BaseSegmentSystem!.BaseSegments[1].Activators[0].Construction.ForceBuildPoints),
        ])
        {
            Run($"{word};", out var execution);
            for (var i = 0; i < 10; i++)
                Step();
            Assert.False(execution.GetIsComplete(), $"{word} does not wait.");
            end();
            for (var i = 0; i < 10; i++)
                Step();
            Assert.True(execution.GetIsComplete(), $"{word} waits for ever.");
            execution.ForceEnd();

            void Step()
            {
                _game.Step();
                execution.Update();
            }
        }
        Assert.Equal(0, Kelmora.Game.Instance!.PlayUI!.Configuration.EnableCrateIconsRef);
        Assert.Empty(_game.Log.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_soldier_who_speaks_turns_to_the_squad_unless_he_aims(bool isAiming)
    {
        Run("ProposeActivateSelf();", out _);
        // Lines wait while the picture fades back from the first film.
        _game.RunUntil(() => !CinematicManagerKv.IsFading, 5);
        var scout = Play.Squad!.Soldiers[1];
        scout.Enabled = false;
        var behind = scout.Position * 2 - Play.Squad.GetPosition();
        scout.Transform.Rotation = Turn.Look((behind - scout.Position) with { Y = 0 });
        var target = TaskTarget.None;
        if (isAiming)
            target.SetTarget(GenericTarget.FromComponent(Play.Camera!));
        scout.OverwriteTarget(target);
        Run("Dialogue($Scout, \"There.\");", out var line);
        for (var i = 0; i < 60; i++, _game.Step())
            line.Update();
        Assert.Equal(isAiming, Vector3.Dot(scout.Transform.Forward, (behind - scout.Position).Unit()) > 0);
        line.ForceEnd();
    }

    /// <summary>Another word of the language confirms the result of each order.</summary>
    [Fact]
    public void Every_word_that_orders_carries_its_order_out()
    {
        Name("Lever", new SceneObject("Lever", World.SceneObject).Add<EActivatableShootable>());
        _game.RunUntil(() => Kelmora.Game.Instance!.PlayUI!.CommandUI!.ResolveObject() is not null);
        foreach (var (order, question, answer) in ((string, string, float)[])
        [
            ("SetActivated($Lever, true)", "IsActivated($Lever)", 1), ("SetActivated($Lever, false)", "!IsActivated($Lever)", 1),
            ("ForceActivate($Lever)", "IsActivated($Lever)", 1),
            ("SpawnZombies($DuneSleepers)", "GetZombieCount($DuneSleepers, \"Alive\")", 3), ("WarpToLocation($Scout, $Dune)", "IsAtLocation($Scout, $Dune)", 1),
            ("ForceBuild(GetSlotByFileId(\"shore.b1\", $Shore), \"Mint\")",
                "GetBuildingCount(\"Mint\", segment: $Shore) - GetBuildingCount(\"Mint\", segment: $Hilltop)", 1),
            ("ForceBuild(GetSlotByFileId(\"shore.b1\", $Shore), \"Windup\")", "GetBuildingCount(\"Mint\", constructing: true, unpowered: true)", 0),
            ("ForcePurchaseItem(\"firework\")", "GetPurchaseCount(\"firework\")", 1),
            ("SetCommandMenu(\"TAB_Bag\")", "IsCommandMenuActive(\"TAB_Bag\")", 1), ("SetCommandMenu(\"TAB_None\")", "!IsCommandMenuActive(\"TAB_Bag\")", 1),
        ])
        {
            Assert.True(Ask(question) != answer, $"{question} holds before {order}.");
            Run($"{order};", out var execution);
            _game.Step(3);
            execution.ForceEnd();
            Assert.True(Ask(question) == answer, $"{order} leaves {question} at {Ask(question)}.");
        }
        Run("ScreenShake(); ProposeActivateSelf();", out var last);
        Assert.Equal((1, _mission), (Play.Camera!.CameraShake!.Shakes.Count, Play.Squad!.Mission));
        last.ForceEnd();
        Assert.Empty(_game.Log.Errors);

        float Ask(string question)
        {
            Run($"float number = -5; number = {question}; Wait(9);", out var execution);
            var number = BitConverter.Int32BitsToSingle(execution.StackData[^1]);
            execution.ForceEnd();
            return number;
        }
    }

    /// <summary>The player sees marks and hints only while their block is open.</summary>
    [Theory]
    [InlineData("ShowIndicator($Dune, $CfgGoal)", "UIEntityIcons", "UIArrowIndicator")]
    [InlineData("ShowZombieIndicator($DuneSleepers, $CfgSleepers)", "UIArrowIndicator", "Ground marks")]
    [InlineData("ShowTapIndicator($ShoreBeacon)", "Rings on the land")]
    [InlineData("ShowArrowIndicator($ShoreBeacon)", "UIArrowIndicator")]
    [InlineData("ShowSpriteIndicator($Scout)", "UIEntityIcons")]
    [InlineData("ShowFingerIndicator($ShoreBeacon)", "UITutorial")]
    public void Marks_disappear_when_their_block_ends(string word, params string[] layers)
    {
        _mission.SetMissionFlags(MissionInstanceV2.MissionFlags.ShowIndicators | MissionInstanceV2.MissionFlags.NotifyIndicators);
        // Waits until the marks of the story that has just ended have disappeared.
        _game.AwaitView();
        _game.Run(1);
        var before = Array.ConvertAll(layers, Count);
        Run($"{{ SpawnZombies($DuneSleepers); {word}; Wait(9); }}", out var execution);
        _game.Step(3);
        Assert.Equal(Array.ConvertAll(before, count => count + 1), Array.ConvertAll(layers, Count));
        execution.ForceEnd();
        _game.Step(3);
        Assert.Equal(before, Array.ConvertAll(layers, Count));

        static int Count(string layer)
        {
            var thing = Scenes.FindObject(layer)!;
            if (thing.Get<UITutorial>() is { } tutorial)
                return tutorial.TopInstance is null ? 0 : 1;
            // Several rings under the sleepers count as one mark.
            if (thing.Get<InstancedReticle>() is { } rings)
                return rings.Batches.Exists(batch =>
                    ReferenceEquals(batch.Prefab, rings.AttackMarkerTemplate)
                        && batch.Instances.Exists(ring => ring.IsValid && ring.EndTime > Clock.Time)) ? 1 : 0;
            // Icons are reused, and only icons in use have a target.
            var icons = new List<UIEntityIconItem>();
            thing.GetBelow(icons, includeOff: true);
            return icons.Count > 0 ? icons.Count(icon => icon.Target != GenericTarget.None) : thing.Transform.ChildCount;
        }
    }

    [Fact]
    public void The_player_is_led_to_each_sleeper_in_turn_and_sees_how_many_are_left()
    {
        Run("SpawnZombies($DuneSleepers); { ShowZombieIndicator($DuneSleepers, $CfgSleepers); Wait(9); }", out var execution);
        _game.Step(3);
        var horde = World.ZombieSystem!;
        var (squad, up) = (World.Squad!, new List<uint>());
        World.ZombieSpawnSystem!.GetSpawnedZombies(
            World.ZombieSpawnSystem.GetSpawnerIdForCollection(Scenes.FindObject("DuneSleepers")!.Get<TransformCollection>()), up);
        up.RemoveAll(horde.IsDead);
        Assert.Equal(3, up.Count);
        for (var left = 3; left > 0; left--)
        {
            Assert.Equal(left, _mission.CountSleepersLeft());
            var nearest = up.MinBy(id => Vector3.Distance(horde.GetZombie(id).Position, squad.GetPosition()));
            Assert.Equal(GenericTarget.FromZombieId(horde, nearest).GetWorldPosition(), _mission.FindGoal());
            // The squad moves to another sleeper, but the player is still led to the first one.
            squad.WarpToPosition(horde.GetZombie(up.Find(id => id != nearest)).Position);
            Assert.Equal(GenericTarget.FromZombieId(horde, nearest).GetWorldPosition(), _mission.FindGoal());
            horde.KillZombie(horde.Resolve(nearest));
            up.Remove(nearest);
        }
        Assert.Equal((0, null), (_mission.CountSleepersLeft(), _mission.FindGoal()));
        execution.ForceEnd();
    }

    [Fact]
    public void Sleepers_that_are_sent_after_the_hero_rise_before_they_attack()
    {
        Run("SpawnZombies($DuneSleepers); SetZombieTarget($DuneSleepers, Player);", out _);
        var horde = World.ZombieSystem!;
        var sent = new List<int>();
        World.ZombieSpawnSystem!.GetSpawnedZombies(
            World.ZombieSpawnSystem.GetSpawnerIdForCollection(Scenes.FindObject("DuneSleepers")!.Get<TransformCollection>()), sent);
        Assert.Equal(3, sent.Count);
        _game.Run(3.5);
        Assert.All(sent, index => Assert.Equal("Emerge", horde.Behaviours[horde.Zombies[index].BehaviourId]!.Name));
        _game.Run(1);
        Assert.All(sent, index => Assert.Equal("Attack", horde.Behaviours[horde.Zombies[index].BehaviourId]!.Name));
    }

    /// <summary>
    /// The target of a word may be destroyed before the word runs or while it waits. Neither holds up the script.
    /// </summary>
    [Fact]
    public void A_word_whose_target_is_gone_ends_without_an_error()
    {
        var names = _mission.Mission.Variables!;
        var known = names.Variables;
        var faults = new List<string>();
        foreach (var word in (string[])
        [
            "ShowIndicator($Lever, $CfgGoal)", "ShowZombieIndicator($Crowd, $CfgSleepers)", "ShowTapIndicator($Lever)", "ShowArrowIndicator($Lever)",
            "ShowSpriteIndicator($Lever)", "ShowFingerIndicator($Lever)", "AwaitInteractWith($Lever)", "HelperInteractable($Lever)", "AwaitEnterArea($Field)",
            "AwaitTriggerBase($Camp)", "SetActivated($Lever, true)", "ForceActivate($Lever)", "SpawnZombies($Crowd)", "SetZombieTarget($Crowd, Player)",
            "HelperAttackZombies($Crowd)", "AwaitNoZombies($Crowd)", "AwaitActivated($Lever)", "SetMoveTask($Somebody, $Spot)",
            "SetFollowTask($Somebody, $Spot)", "ClearTask($Somebody)", "AwaitTask($Somebody)",
            "FaceTarget($Somebody, Player)", "FaceTarget(Player, $Somebody)", "PlayAnimation($Somebody, \"Wave\")", "WarpToLocation($Somebody, $Spot)",
            "SetContainer($Somebody, $Camp)", "Cinematic($Film)", "RequireMineSpawnCount($Mine, 3)",
            .. Array.ConvertAll((string[])
            [
                "IsTriggered($Camp)", "GetBaseLevel($Camp)", "GetMaxTurretLevel($Camp)", "GetPotentialTurretLevel($Camp)", "GetBaseTurretCount($Camp)",
                "GetBaseCrateCount($Camp)", "GetLevel($Camp)", "CanAffordLevel($Camp)", "GetCanAfford($Plot)", "GetIsBuilt($Plot)", "GetIsUnbuilt($Plot)",
                "GetSlotByFileId(\"any\", $Camp)", "GetZombieCount($Crowd, \"Alive\")", "IsActivated($Lever)", "IsAtLocation($Somebody, $Spot)",
                "GetMineSpawnCount($Mine)", "GetRemainingActivatables($Finds)", "GetMissionComplete($Errand)",
            ], static question => $"float answer = {question}"),
        ])
            foreach (var isGoneBefore in (bool[])[true, false])
            {
                var holder = new SceneObject("Holder", World.SceneObject);
                names.Variables =
                [
                    .. known, Make<EActivatableInteract>("Lever"), Make<SceneObject>("Spot"), Make<PolygonGradient2D>("Field"),
                    Make<TransformCollectionZombies>("Crowd"),
                    Make<EAINPC>("Somebody"), Make<BaseSegment>("Camp"), Make<ESlotBuilding>("Plot"),
                    Make<IntroCinematic>("Film"), Make<EIAPMine>("Mine"), Make<ActivatableDisplayCollection>("Finds"), Make<MissionV2>("Errand"),
                ];
                if (isGoneBefore)
                    holder.Destroy();
                Run($"{{ {word}; }} DisableCrates();", out var execution);
                _game.Step(2);
                holder.Destroy();
                for (var i = 0; i < 3 && !execution.GetIsComplete(); i++)
                {
                    execution.Update();
                    _game.Step();
                }
                if (!execution.GetIsComplete())
                    faults.Add($"{word} waits for ever.");
                execution.ForceEnd();
                if (_mission.GetTaskOverrides().Count > 0)
                    faults.Add($"{word} leaves an offer behind.");
                faults.AddRange(_game.Log.Errors.Select(error => $"{word}, {isGoneBefore}: {error}"));
                _game.Log.Clear();

                VariableCollection.VariableBinding Make<T>(string name) where T : EngineObject
                {
                    var thing = new SceneObject(name, holder);
                    return new()
                    {
                        Identifier = name,
                        Reference = typeof(T) == typeof(SceneObject) ? thing : thing.Add((Component)Activator.CreateInstance(typeof(T))!)
                    };
                }
            }
        names.Variables = known;
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Gives a thing a name that the scripts can use.</summary>
    private void Name(string name, EngineObject thing) =>
        _mission.Mission.Variables!.Variables = [.. _mission.Mission.Variables.Variables, new() { Identifier = name, Reference = thing }];

    private void Run(string script, out Execution execution)
    {
        execution = new Execution(MissionCompiler.CompileRoutine(script, _mission), _mission);
        execution.Update();
    }
}
