using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Hud;
using Kelmora.Tests.Game;
using Kelmora.Units;

namespace Kelmora.Tests.Bases;

/// <summary>The harm that the horde can do to a base outside a wave.</summary>
public sealed class FallenBeaconTests
{
    [Fact]
    public void When_a_beacon_falls_the_horde_goes_home_the_base_stays_lit_and_the_beacon_comes_up_again()
    {
        using var game = new AuthoredGame();
        game.Start();
        game.Run(14, 20);
        game.EndStory();
        AuthoredGame.LightFirstBase();
        game.Run(1, 20);
        var world = AuthoredGame.Play.World!;
        var shore = world.BaseSegmentSystem!.BaseSegments[0];
        var beacon = shore.Activators[0];
        for (var i = 0; i < 12; i++)
            world.ZombieMapSystem!.SpawnZombieAt(shore.Position + new Vector3(MathF.Cos(i) * 5, 0, MathF.Sin(i) * 5));
        game.Run(1, 20);
        beacon.TakeDamage(1, 0);
        Assert.True(UIBaseAlarm.ComputeShouldDisplayFor(shore), "A hurt beacon must raise the alarm.");
        beacon.TakeDamage(1_000, 0);
        Assert.Equal((BuildStates.Unbuilt, BaseSegment.Modes.Activated), (beacon.Construction.BuildState, shore.Mode));
        game.RunUntil(() => AuthoredGame.Read("Tiny info box").Contains("Shore's beacon is down"), atMost: 60);
        game.Run(5, 20);
        Assert.True(CountNear(world, shore) < 4, "The sleepers still stand around the base.");
        game.Run(60, 20);
        // Without a turret, half of the beacon is built. Sleepers would gather for good around one of which nothing is built.
        Assert.Equal((true, beacon.MaxHitPoints / 2), (beacon.HasFallen, beacon.HitPoints));
        AddTurret(shore);
        game.RunUntil(() => !beacon.Construction.RequiresConstruction, atMost: 120);
        Assert.Equal(BaseSegment.Modes.Activated, shore.Mode);
        Assert.False(UIBaseAlarm.ComputeShouldDisplayFor(shore));
        Assert.Empty(game.Log.Errors);
    }

    /// <summary>A player who reads a page for minutes need not hear afterwards of a beacon that is mended.</summary>
    [Fact]
    public void A_fallen_beacon_is_reported_only_while_it_is_down()
    {
        using var game = new AuthoredGame();
        game.Start();
        game.EndStory();
        AuthoredGame.LightFirstBase();
        game.Run(10, 20);
        var shore = AuthoredGame.Play.World!.BaseSegmentSystem!.BaseSegments[0];
        AddTurret(shore);
        var beacon = shore.Activators[0];
        UIPlay.Instance!.ShowMessage("A page", "It is long.");
        game.Run(1, 20);
        beacon.TakeDamage(1_000, 0);
        Assert.True(beacon.HasFallen);
        game.RunUntil(() => !beacon.HasFallen, atMost: 200);
        AuthoredGame.Click("DLG_Message", "Close");
        for (var i = 0; i < 30; i++, game.Run(1, 20))
            Assert.False(AuthoredGame.IsShown("Tiny info box") && AuthoredGame.Read("Tiny info box").Contains("is down"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Soldiers_who_are_sent_to_a_hurt_beacon_mend_it_between_the_blows(bool isStruck)
    {
        using var game = new AuthoredGame();
        game.Start();
        game.EndStory();
        AuthoredGame.LightFirstBase();
        var beacon = AuthoredGame.Play.World!.BaseSegmentSystem!.BaseSegments[0].Activators[0];
        AuthoredGame.Play.Squad!.WarpToPosition(beacon.Position + new Vector3(3, 0, 3));
        game.Run(1, 20);
        beacon.TakeDamage(beacon.MaxHitPoints / 2, 0);
        AuthoredGame.Play.Squad.AppendTask(beacon.CreateRepairTask(), cancelExisting: true, playEffects: false);
        for (var second = 0; second < 6; second++, game.Run(1, 20))
            if (isStruck)
                beacon.TakeDamage(1, 0);
        Assert.Equal(isStruck, beacon.Construction.RequiresConstruction);
    }

    /// <summary>The Ridge is too far gone for hands while it is dark.</summary>
    [Fact]
    public void The_squad_can_be_sent_to_each_fallen_beacon_of_a_lit_base()
    {
        using var game = new AuthoredGame();
        game.Start();
        game.EndStory();
        var ridge = AuthoredGame.Play.World!.BaseSegmentSystem!.BaseSegments[3];
        var beacon = ridge.Activators[0];
        Assert.False(beacon.AttemptBeginInteraction());
        ridge.LightFromAfar();
        game.Run(1, 20);
        beacon.TakeDamage(1_000, 0);
        Assert.True(beacon.HasFallen && beacon.AttemptBeginInteraction());
        Assert.IsType<EBaseActivator.TaskRepair>(AuthoredGame.Play.Squad!.Tasks[0]);
    }

    /// <summary>The beacon of a base whose mills stand still cannot be destroyed, so that the squad has not raised it in vain.</summary>
    [Fact]
    public void A_beacon_without_power_stands_until_it_burns()
    {
        using var game = new AuthoredGame();
        game.Start();
        game.EndStory();
        var hilltop = AuthoredGame.Play.World!.BaseSegmentSystem!.BaseSegments[1];
        hilltop.Activators[0].Construction.ForceBuildPoints();
        Assert.Equal(BaseSegment.Modes.Triggered, hilltop.Mode);
        game.RunUntil(() => AuthoredGame.IsShown("Tiny info box") && AuthoredGame.Read("Tiny info box").Contains("Hilltop's beacon is up"), atMost: 20);
        hilltop.Activators[0].TakeDamage(1_000, 0);
        Assert.Equal(BaseSegment.Modes.Triggered, hilltop.Mode);
        Assert.True(hilltop.Activators[0].Construction.IsComplete);
    }

    /// <summary>The sleepers that lay around the dark base have been driven off long ago.</summary>
    [Fact]
    public void After_a_restart_no_sleepers_lie_around_a_base_that_was_lit()
    {
        using var game = new AuthoredGame();
        game.Start();
        game.EndStory();
        Ridge().Activators[0].Construction.ForceBuildPoints();
        game.Run(3, 20);
        // A power cut doesn't close the game, and still the base stays lit.
        game.Start();
        Assert.Equal(BaseSegment.Modes.Activated, Ridge().Mode);
        game.Close(TimeSpan.FromMinutes(5));
        game.Start();
        Assert.Equal((BaseSegment.Modes.Activated, 0), (Ridge().Mode, CountNear(AuthoredGame.Play.World!, Ridge())));

        static BaseSegment Ridge() => AuthoredGame.Play.World!.BaseSegmentSystem!.BaseSegments[3];
    }

    [Fact]
    public void Guards_stay_in_their_base()
    {
        using var game = new AuthoredGame();
        game.Start();
        game.Run(14, 20);
        AuthoredGame.LightFirstBase();
        var people = new List<EAINPC>();
        var shore = AuthoredGame.Play.World!.BaseSegmentSystem!.BaseSegments[0];
        shore.GetBelow(people, includeOff: true);
        Assert.Contains(people, person => person.EnableAutoAI);
        for (var i = 0; i < 40; i++)
        {
            game.Run(8, 20);
            // The guards stand on the floor of their base, and not out in front of it.
            var home = shore.NPCContainer!.Transform;
            Assert.All(people, person => Assert.True(Vector3.Distance(person.Position, home.Position) < 9 && home.PointToLocal(person.Position).Z < 0.5f,
                $"{person.FileId} at {person.Position}"));
        }
    }

    private static void AddTurret(BaseSegment segment) =>
        ((ESlotBuilding)segment.FindSlotFor(segment.Position, Turrets.Popgun)!).ForceBuild(Turrets.Popgun, enableConstruction: false);

    private static int CountNear(World world, BaseSegment segment)
    {
        var count = 0;
        foreach (var _ in world.ZombieMapSystem!.GetZombiesInRangeIterator(segment.Position, 12))
            count++;
        return count;
    }
}
