/*
 * Checks how a base moves between modes, passes on power and level changes, upgrades over time and
 * claims ground. Each test builds a small world with BaseWorld, giving one starting mode per base,
 * and drives it through beacons, turrets or direct calls. Callbacks are gathered by a Follower as
 * short texts, and reading them also empties the list, so each assertion sees only what happened
 * since the previous reading. The world must be started before its bases can be used, and anything
 * a base needs earlier goes in through Prepare.
 */
using Kelmora.Bases;
using Kelmora.Missions;
using static Kelmora.Bases.BaseSegment.Modes;

namespace Kelmora.Tests.Bases;

public sealed class BaseModeTests
{
    private sealed class Follower : BaseSegment.IOnMode, BaseSegment.IOnLevel, IEntityOnPowered
    {
        public readonly List<string> Heard = [];

        public void NotifySegmentMode(BaseSegment segment, BaseSegment.Modes omode, BaseSegment.Modes nmode) => Heard.Add($"{omode}>{nmode}");
        public void NotifySegmentLevel(BaseSegment segment, int olevel, int nlevel) => Heard.Add($"{olevel}>{nlevel}");
        public void NotifyPowered(IPoweredSource source, bool powered) => Heard.Add(powered ? "on" : "off");

        public string Take()
        {
            // The texts are joined in the order of the calls, so the tests check sequence as well
            // as content. With no calls the result is an empty string, which is how silence is
            // asserted.
            var text = string.Join(' ', Heard);
            Heard.Clear();
            return text;
        }
    }

    [Fact]
    public void A_beacon_that_is_built_wakes_its_base_which_stays_lit_when_the_beacon_falls()
    {
        using var world = new BaseWorld(Disabled).Start();
        var follower = new Follower();
        // Registering replays the current mode at once as a change from None, so this first text
        // has to be taken before the real changes are checked.
        world.Base.RegisterOnMode(follower, true);
        Assert.Equal("None>Disabled", follower.Take());

        var beacon = world.AddBeacon(world.Base);
        // The 99 points leave the beacon one short, so nothing is heard. The single point after
        // that completes it and changes the mode.
        beacon.Construction.DeltaBuildPoints(99);
        Assert.Equal("", follower.Take());
        beacon.Construction.DeltaBuildPoints(1);
        Assert.Equal("Disabled>Activated", follower.Take());
        Assert.Equal([world.Base], world.World.BaseSegmentSystem!.ActiveSegments);
        Assert.True(world.Base.IsActivated);

        // The damage far exceeds what the beacon can take, yet its hit points end at 0 rather than
        // below. The base keeps its mode because it has no power source here.
        beacon.TakeDamage(1000, 0);
        Assert.Equal((0, BuildStates.Unbuilt), (beacon.HitPoints, beacon.Construction.BuildState));
        Assert.Equal(Activated, world.Base.Mode);
    }

    [Fact]
    public void A_base_with_a_power_source_waits_for_it_and_goes_dark_when_its_beacon_falls()
    {
        using var world = new BaseWorld(Disabled);
        // Prepare runs while the world is being set up, so it is assigned before Start, which is
        // why Start isn't chained to the constructor here.
        world.Prepare = bases => bases[0].PowerSource = new SceneObject("switch", bases[0].SceneObject).Add<ActivatableEntity>();
        world.Start();
        var beacon = world.AddBeacon(world.Base);
        beacon.Construction.ForceBuildPoints();
        Assert.Equal(Triggered, world.Base.Mode);
        beacon.Construction.SetBuildPoints(0);
        Assert.Equal(Disabled, world.Base.Mode);
        beacon.Construction.ForceBuildPoints();
        // With a power source two conditions must hold: a built beacon alone gives Triggered, and
        // only activating the source as well gives Activated.
        world.Base.PowerSource!.SetActivated(true);
        Assert.Equal(Activated, world.Base.Mode);
    }

    /// <summary>The first turret does not count as hostile until it belongs to the base.</summary>
    [Fact]
    public void A_hostile_base_falls_with_its_last_turret_and_not_while_its_turrets_are_placed()
    {
        using var world = new BaseWorld(Hostile).Start();
        world.Base.SetMode(Hostile);
        var slots = new[] { BaseWorld.AddSlot(world.Base, "a", new(3, 0, 0), -1, "Gun"), BaseWorld.AddSlot(world.Base, "b", new(-3, 0, 0), -1, "Gun") };
        world.Base.SetMode(Hostile);
        // Select is lazy, so ToArray is what places both turrets before the mode is checked, and
        // it keeps the same two instances for the damage below.
        var turrets = slots.Select(slot => world.Put(world.Gun, slot)).ToArray();
        Assert.Equal(Hostile, world.Base.Mode);
        turrets[0].IssueDamage(new(100, default, default, default));
        Assert.Equal(Hostile, world.Base.Mode);
        turrets[1].IssueDamage(new(100, default, default, default));
        Assert.Equal(Disabled, world.Base.Mode);
    }

    [Fact]
    public void Listeners_for_the_level_of_a_lit_base_are_told_of_a_change_as_off_and_on_again()
    {
        using var world = new BaseWorld(Activated).Start();
        var (levels, lit, power) = (new Follower(), new Follower(), new Follower());
        world.Base.RegisterOnLevel(levels, true);
        world.Base.RegisterOnPoweredLevel(lit, true);
        world.Base.RegisterOnPowered(power, true);
        // Registration reports the present level 0 as a change from -1, where -1 stands for no lit
        // level, and reports power as on.
        Assert.Equal(("-1>0", "-1>0", "on"), (levels.Take(), lit.Take(), power.Take()));
        world.Base.SetLevel(2);
        // Going from 0 to 2, the plain level listener hears one change. The powered one hears the
        // level leave (0>-1), return (-1>2) and then the change itself (0>2), while the power
        // listener hears off and on.
        Assert.Equal(("0>2", "0>-1 -1>2 0>2", "off on"), (levels.Take(), lit.Take(), power.Take()));
        world.Base.RegisterOnPoweredLevel(lit, false);
        // Unregistering from a lit base also sends a last call, down to -1, so a listener can undo
        // what it did for level 2.
        Assert.Equal("2>-1", lit.Take());
    }

    [Fact]
    public void An_upgrade_is_done_after_its_time_also_during_an_absence()
    {
        using var world = new BaseWorld(Activated).Start();
        world.Game.Step();
        var upgrades = world.World.UpgradeSystem!;
        Assert.True(upgrades.BeginUpgrade(world.Base, 0).Upgradable is not null);
        // A second start for the same base and index is refused while the first is running, and
        // the progress read next is still 0 of 30.
        Assert.False(upgrades.BeginUpgrade(new(world.Base, 0)));
        Assert.Equal((0, 30), (upgrades.GetUpgradeProgress(world.Base, 0).Timer, upgrades.GetUpgradeProgress(world.Base, 0).Duration));
        world.Game.Step();
        Assert.Equal(0, world.Base.Level);
        // The 8 hours come to 28,800 seconds, far beyond the duration of 30, but the level rises
        // by just one.
        world.Game.Step(1, 8 * 3600);
        Assert.Equal(1, world.Base.Level);
        Assert.False(upgrades.IsUpgrading(world.Base, 0));
    }

    [Fact]
    public void A_place_belongs_to_the_base_around_it()
    {
        using var world = new BaseWorld(Activated, Disabled).Start();
        var bases = world.World.BaseSegmentSystem!;
        // Base 1 stands at x = 100, so this point is 4 away along x and z and 30 above it. Height
        // doesn't exclude it, while 6 along x in the next check is already outside.
        Assert.Same(world.Bases[1], bases.GetBaseSegment(new(104, 30, -4)));
        Assert.Null(bases.GetBaseSegment(new(106, 0, 0)));
        // The point x = 90 is 10 from the Disabled base and 90 from the Activated one, yet the
        // Activated one is expected, so distance alone doesn't decide.
        Assert.Same(world.Base, bases.GetNearestSegment(new(90, 0, 0)));
    }
}
