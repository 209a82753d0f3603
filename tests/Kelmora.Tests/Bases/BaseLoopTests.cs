using System.Text;
using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Hud;
using Kelmora.Tests.Game;
using Kelmora.Units;

namespace Kelmora.Tests.Bases;

/// <summary>The life of the first base, in the game as it is shipped.</summary>
public sealed class BaseLoopTests : IDisposable
{
    private readonly AuthoredGame _game = new();

    public void Dispose() => _game.Dispose();

    private static Play Play => AuthoredGame.Play;
    private static BaseSegment Shore => Play.World!.BaseSegmentSystem!.BaseSegments[0];

    private static List<T> All<T>(BaseSegment segment) where T : EBuilding => [.. segment.Structures.OfType<T>()];

    [Fact]
    public void A_bases_buildings_turrets_and_damage_are_there_after_a_restart()
    {
        _game.Start();
        var beacon = Shore.Activators[0];
        Assert.False(All<ECrate>(Shore)[0].IsPowered);
        Assert.True(beacon.AttemptBeginInteraction());
        _game.RunUntil(() => Shore.IsPowered, 60);
        // The Scout's first words have been read. Otherwise the story waits with them behind the page of the new turret.
        _game.Run(4);

        // The first crate has waited, and the second is bought.
        All<ECrate>(Shore)[0].ForceOpen();
        Play.World!.ForceSpawnTurret(Turrets.Popgun, forceSpawn: false, selectCrate: false);
        All<ECrate>(Shore)[0].ForceOpen();
        var guns = All<ETurret>(Shore);
        Assert.Equal(2, guns.Count);
        Assert.All(guns, gun => Assert.Same(gun, gun.Slot!.BoundItem));
        Assert.Same(guns[0], Play.FuseTurrets(guns[0], guns[1]));

        var slot = Shore.Slots.OfType<ESlotBuilding>().First(slot => slot.CanBuild(Buildings.Find("Mint")));
        Assert.True(slot.AttemptBuild(Buildings.Find("Mint")).IsSuccess);
        _game.Run(12, framesPerSecond: 15);

        beacon.TakeDamage(10_000, 0);
        Assert.Equal(BuildStates.Unbuilt, beacon.Construction.BuildState);
        // Out in the land a click on the beacon sends the squad, but in the view of the base it opens the beacon's panel.
        UIPlay.Instance!.SetViewMode(UIPlay.ViewModes.Base);
        Assert.False(beacon.AttemptBeginInteraction());
        UIPlay.Instance.SetViewMode(UIPlay.ViewModes.Explore);
        Assert.True(beacon.AttemptBeginInteraction());
        _game.RunUntil(() => beacon.Construction.IsComplete, 60);
        Shore.SetLevel(2);

        // Other bases are restored, too: one that waits for power, one with hostile turrets, and a damaged fence.
        var bases = Play.World.BaseSegmentSystem!.BaseSegments;
        All<ETurret>(bases[2])[0].IssueDamage(new(All<ETurret>(bases[2])[0].MaxHitPoints - 1, default, default, default));
        Assert.Equal(2, All<ETurret>(bases[2]).Count);
        All<ETurret>(bases[2])[0].IssueDamage(new(1, default, default, default));
        bases[1].Activators[0].Construction.ForceBuildPoints();
        bases[1].Fences[0].TakeDamage(30, 0);
        _game.Step(2);

        var before = Describe();
        Assert.Contains("shore Activated 2", before);
        Assert.Contains("Popgun 1 in shore-t0 True", before);
        Assert.Contains("hilltop Triggered", before);
        Assert.Contains("quarry Hostile", before);
        _game.Close(TimeSpan.FromSeconds(5));
        _game.Start();
        Assert.Equal(before, Describe());
        Assert.Empty(_game.Log.Errors);
    }

    [Fact]
    public void Soldiers_who_repair_a_beacon_are_seen_at_work_side_by_side()
    {
        _game.Start();
        _game.EndStory();
        var (shore, squad) = (Play.World!.BaseSegmentSystem!.BaseSegments[0], Play.World.Squad!);
        var site = shore.Activators[0].Construction;
        squad.WarpToPosition(shore.Position + new Vector3(-3, 0, -5));
        var flag = UIPlay.Instance!.EntityIcons!.ResolveObject()!.RequireEntitySprite(shore.Activators[0], "Notify")!;
        _game.Run(1);
        Assert.True(flag.SceneObject.Active);
        squad.AppendTask(new TaskBuild(site), cancelExisting: true, playEffects: false);
        _game.RunUntil(() => squad.Soldiers.All(soldier => soldier.IsPlayingAnimation("Work")), 8);
        Assert.InRange(Vector3.Distance(squad.Soldiers[0].Position, squad.Soldiers[1].Position), 0.9f, 2);
        // The flag over the beacon doesn't cover them.
        Assert.False(flag.SceneObject.Active);
    }

    [Fact]
    public void A_squad_that_destroys_the_turrets_of_a_hostile_base_wins_its_ground()
    {
        _game.Start();
        var quarry = Play.World!.BaseSegmentSystem!.BaseSegments[2];
        var hero = Play.World.Soldier!;
        // Until then the squad cannot build there, nor at the gate outside.
        foreach (var site in (StructureConstruction[])[quarry.Activators[0].Construction, quarry.Fences[0].Construction])
        {
            var task = new TaskBuild(site);
            Play.World.Squad!.AppendTask(task, cancelExisting: true, playEffects: false);
            _game.RunUntil(() => task.State == Kelmora.Units.Task.States.Cancelled, 1);
        }
        while (All<ETurret>(quarry) is [var riveter, ..])
        {
            hero.Transform.Position = riveter.Position + new Vector3(5, 0, 0);
            Play.World.Squad!.AppendTask(new TaskSoldierAttackEntity(riveter), cancelExisting: true, playEffects: false);
            // The turrets hurt, and the hero has only his rifle, so he is healed all the time.
            _game.RunUntil(
                () =>
                {
                    hero.ForceFullHP();
                    return !riveter.IsAlive();
                }, 60);
        }
        Assert.Equal(BaseSegment.Modes.Disabled, quarry.Mode);
    }

    /// <summary>Describes what a player can see of the bases.</summary>
    private static string Describe()
    {
        var text = new StringBuilder();
        foreach (var segment in Play.World!.BaseSegmentSystem!.BaseSegments)
        {
            text.Append($"{segment.FileId} {segment.Mode} {segment.Level} fused {segment.Statistics.TurretFuseCount}: ");
            var things = segment.Structures.Select(thing => $"{thing.Name} {(thing as IEntityLevel)?.Level} in {thing.Slot?.FileId} {thing.IsPowered}");
            text.AppendJoin(", ", things.Order(StringComparer.Ordinal));
            text.AppendJoin(", ", segment.Fences.Select(fence => $"{fence.FileId} {fence.HitPoints} {fence.BuildState} {fence.IsActive.IsSet}"));
            text.AppendLine();
        }
        return text.ToString();
    }
}
