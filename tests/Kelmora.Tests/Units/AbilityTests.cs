using Kelmora.Units;

namespace Kelmora.Tests.Units;

public sealed class AbilityTests : IDisposable
{
    private readonly SquadWorld _game = new SquadWorld().Start();
    private readonly AbilityManager _manager = new();

    // The hero would shoot the sleepers before the ability reaches them.
    public AbilityTests() => _game.Squad.DisableAutoAttack = true;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_place_is_chosen_within_reach_and_a_cancelled_choice_reports_no_result()
    {
        var results = new List<bool>();
        _manager.Begin(_game.World, _game.Squad, new AbilityMissileStrike(), results.Add);
        _manager.Location = SquadWorld.Middle + new Vector3(12, 6, 0);
        Assert.Equal(8, Vector3.Distance(_game.Hero.Position, _manager.Location), 2);
        Assert.Equal(_game.Hero.Position.Y, _manager.Location.Y, 2);
        _manager.Cancel();
        Assert.False(_manager.IsActive);
        Assert.Empty(results);

        _manager.Begin(_game.World, _game.Squad, new AbilityMissileStrike(), results.Add);
        _manager.Submit();
        _manager.Submit();
        Assert.Equal([false], results);
    }

    [Theory]
    [InlineData(-1, 7)]
    [InlineData(4, 4)]
    public void Tea_heals_the_missing_hit_points_up_to_its_limit(int most, int healed)
    {
        var (kit, result) = (new AbilityMedKit { RequireLocation = false, MaxHeal = most }, false);
        _game.Hero.DeltaHitPoints(-7);
        var before = _game.Hero.HitPoints;
        _manager.Begin(_game.World, _game.Squad, kit, done => result = done);
        Assert.Equal((before + healed, true), (_game.Hero.HitPoints, result));
        _game.Hero.ForceFullHP();
        Assert.False(kit.InvokeAbility(_game.World, _game.Squad, default));
        Assert.False(kit.InvokeAbility(_game.World, null, default));
    }

    [Fact]
    public void Grenades_fly_and_burst_one_by_one()
    {
        var grenade = new AbilityGrenade { Damage = 200, Radius = 3 };
        var goals = new[] { new Vector3(25, 0, 0), new Vector3(-25, 0, 0) };
        var ids = goals.Select(goal => _game.AddSleeper(goal.X, goal.Z)).ToArray();
        grenade.InvokeAbility(_game.World, _game.Squad, SquadWorld.Middle + goals[0]);
        _game.Run(0.4);
        grenade.InvokeAbility(_game.World, _game.Squad, SquadWorld.Middle + goals[1]);
        _game.Run(2.3);
        Assert.Equal([true, false], ids.Select(_game.Horde.IsDead));
        _game.Run(0.4);
        Assert.True(_game.Horde.IsDead(ids[1]));
    }

    [Fact]
    public void The_light_from_above_burns_ten_times_a_second_as_it_passes()
    {
        var goal = new Vector3(25, 0, 0);
        var index = _game.Horde.Resolve(_game.AddSleeper(goal.X, goal.Z));
        _game.Horde.Zombies[index].HitPoints = 200;
        new AbilitySatLaser { Damage = 10 }.InvokeAbility(_game.World, _game.Squad, SquadWorld.Middle + goal);
        _game.Run(4);
        Assert.InRange(_game.Horde.Zombies[index].HitPoints, 110, 170);
    }
}
