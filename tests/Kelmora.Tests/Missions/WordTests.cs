using Kelmora.Bases;
using Kelmora.Missions;
using Kelmora.ScriptingV2;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Missions;

/// <summary>What the words of missions do and answer, in the game as it is shipped.</summary>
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
        // It knows the names of the first mission, and does nothing by itself.
        _mission = new MissionInstanceV2(system, system.FindMission("landing")!);
    }

    private static Play Play => AuthoredGame.Play;
    private static World World => Play.World!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_question_has_its_answer()
    {
        foreach (var (question, answer) in ((string, object?)[])
        [
            ("GetBaseCount(\"Activated\")", 1), ("GetBaseCount(\"Dark\")", null), ("IsTriggered($Shore)", true), ("IsTriggered($Hilltop)", false),
            ("GetBaseLevel($Shore)", 0f), ("GetBaseLevel()", 0f), ("GetMaxTurretLevel($Shore)", -1f), ("GetPotentialTurretLevel($Shore)", 0f),
            ("GetBaseTurretCount($Shore)", 0), ("GetBaseCrateCount($Shore)", 1), ("GetBaseCrateCount($Hilltop, openable: true)", 0),
            ("GetBuildingCount(\"Mint\")", 0), ("GetBuilding(\"Mint\")", null), ("GetCanAfford(GetSlot(\"Mint\"))", true), ("GetIsUnbuilt(GetSlot(\"Mint\"))", true),
            ("GetIsBuilt(GetSlotByFileId(\"shore-t0\", $Shore))", true), ("GetSlotByFileId(\"none\", $Shore)", null), ("GetLevel($ShoreBeacon)", null),
            ("ActiveBattleCount()", 0), ("GetZombieCount($DuneSleepers, \"Alive\")", 0), ("GetZombieCount($DuneSleepers, \"alive\")", 0),
            ("GetMissionComplete($Shore)", false), ("GetIsMissionFocused()", false), ("IsActivated($Shore)", true), ("IsAtLocation($Dune, $Dune)", true),
            ("IsAtLocation($Dune, $Shore, 5)", false), ("GetPurchaseCount(\"none\")", 0), ("IsCommandMenuActive(\"Nowhere\")", false), ("IsDialogBoxActive()", false),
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

    /// <summary>While its block is open a word changes something; afterwards that is as it was, also when the thing is gone.</summary>
    [Fact]
    public void What_a_word_does_ends_with_its_block()
    {
        var configuration = () => Play.Configuration;
        var offers = () => _mission.GetTaskOverrides().Count;
        foreach (var (script, read) in ((string, Func<int>)[])
        [
            ("DisableMusic()", () => configuration().DisableMusicRef), ("AwaitBattleBegin()", () => configuration().DisableBeaconSpawnsRef),
            ("DisableCrates()", () => configuration().DisableCratesRef), ("QuickCrates()", () => configuration().QuickCratesRef),
            ("DisableMissionNotifications()", () => configuration().DisableMissionNotifRef), ("DisableMissionNotifications(false)", () => -configuration().DisableMissionNotifRef),
            ("EnableCrateIcons()", () => Kelmora.Game.Instance!.PlayUI!.Configuration.EnableCrateIconsRef), ("AlertMission()", () => _mission.IsAlerting ? 1 : 0),
            ("HelperInteractable($ShoreBeacon)", offers), ("HelperAttackZombies($DuneSleepers)", offers), ("AwaitTriggerBase($Hilltop)", offers),
            ("AwaitEnterArea($DuneArea)", offers), ("AwaitInteractWith($ShoreBeacon)", offers), ("SetTaskComplete(\"walk\")", () => _mission.GetIsTaskComplete(0) ? 1 : 0),
        ])
        {
            Assert.True(read() == 0, script);
            Run($"{{ {script}; Wait(0.1); }} Wait(9);", out var execution);
            Assert.True(read() == 1, $"{script} does nothing.");
            execution.ForceEnd();
            Assert.True(read() == 0, $"{script} leaves something behind.");
        }
        Assert.Empty(_game.Log.Errors);
    }

    private void Run(string script, out Execution execution)
    {
        execution = new Execution(MissionCompiler.CompileRoutine(script, _mission), _mission);
        execution.Update();
    }
}
