using Kelmora.Units;

namespace Kelmora.Tests.Units;

public sealed class SoldierLifeTests : IDisposable
{
    private readonly SquadWorld _game = new SquadWorld().Start();

    private ESoldier Hero => _game.Hero;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Wounds_close_one_after_the_other()
    {
        Hero.IssueDamage(new DamageEvent(3, Hero.Position, default, default));
        // A second blow at the same moment, which hurts no further.
        Hero.IssueDamage(new DamageEvent(0, Hero.Position, default, default));
        var log = new List<int>();
        for (var second = 0; second < 30; second++)
        {
            log.Add(Hero.HitPoints);
            _game.Run(1);
        }
        // The first hit point comes back after fifteen seconds, then one every five.
        Assert.Equal([.. Enumerable.Repeat(7, 15), .. Enumerable.Repeat(8, 5), .. Enumerable.Repeat(9, 5), .. Enumerable.Repeat(10, 5)], log);
    }

    [Fact]
    public void A_fallen_hero_is_back_after_a_minute_and_cannot_be_hit_for_a_moment()
    {
        var told = new List<bool>();
        Hero.OnDeath += told.Add;
        Hero.SetTask(new TaskMove(SquadWorld.Middle + new Vector3(20, 0, 0)));
        Hero.IssueDamage(new DamageEvent(30, Hero.Position, default, default));
        Hero.IssueDamage(new DamageEvent(5, Hero.Position, default, default));
        Assert.Equal(0, Hero.HitPoints);
        Assert.False(Hero.GetIsControllable());

        _game.Run(59.9);
        Assert.True(Hero.IsDead);
        _game.Run(0.3);
        Assert.Equal(10, Hero.HitPoints);
        Assert.False(Hero.IsTargetable);
        // The hero takes a moment to get up.
        _game.Run(1.5);
        Assert.True(Hero.GetIsControllable());
        // The hero doesn't walk back into what felled him.
        Assert.Null(Hero.Task);
        _game.Run(1.5);
        Assert.True(Hero.IsTargetable);
        Assert.Equal([true, false], told);
    }

    [Fact]
    public void A_hero_who_is_protected_twice_can_be_hit_only_after_both_protections_end()
    {
        Hero.RegisterInvlunerable(true);
        Hero.SetTimedInvulnerability(1);
        _game.Run(1.1);
        // A turret does not ask whether its target can be hit.
        Hero.IssueDamage(new DamageEvent(3, Hero.Position, default, default));
        Assert.Equal((false, 10), (Hero.IsTargetable, Hero.HitPoints));
        Hero.RegisterInvlunerable(false);
        Assert.True(Hero.IsTargetable);
    }

    [Fact]
    public void Fifteen_kills_fill_the_first_level()
    {
        for (var i = 0; i < 14; i++)
            Hero.NotifyKillZombie(1);
        Assert.False(Hero.UncommittedXP.IsCapped);
        Hero.NotifyKillZombie(1);
        Assert.True(Hero.UncommittedXP.IsCapped);

        var gems = _game.Game.Play.Resources[1].Amount;
        Hero.LevelUp();
        Assert.Equal((1, 20, 0, gems + 1), (Hero.Level, Hero.UncommittedXP.Capacity, Hero.UncommittedXP.Amount, _game.Game.Play.Resources[1].Amount));
    }
}
