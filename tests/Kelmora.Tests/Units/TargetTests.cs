using Kelmora.Foundation;
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora.Tests.Units;

public sealed class TargetTests : IDisposable
{
    private readonly SquadWorld _game = new SquadWorld().Start();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_group_of_sleepers_lives_as_long_as_one_of_them()
    {
        var horde = _game.Horde;
        uint[] ids = [_game.AddSleeper(20, 0), _game.AddSleeper(20, 4), _game.AddSleeper(20, 8)];
        var group = GenericTarget.FromZombieId(horde, ids);
        horde.KillZombie(horde.Resolve(ids[0]));
        var (second, third) = (horde.GetZombie(ids[1]).Position, horde.GetZombie(ids[2]).Position);

        Assert.True(group.IsAlive);
        Assert.True(group.GetSingular(0).EqualsZombie(ids[1]));
        Assert.Equal(second + Vector3.UnitY, group.TryGetWorldPosition(0));
        Assert.Equal((second + third) / 2 + Vector3.UnitY, group.TryGetWorldPosition());

        horde.KillZombie(horde.Resolve(ids[1]));
        horde.KillZombie(horde.Resolve(ids[2]));
        Assert.False(group.IsAlive);
        Assert.Null(group.TryGetWorldPosition());
        Assert.Equal(GenericTarget.None, group.GetSingular(0));
        Assert.Equal(GenericTarget.None, GenericTarget.FromZombieId(horde, ZSystem.InvalidZombieId));
    }

    [Fact]
    public void A_target_is_lost_when_it_is_out_of_reach_or_destroyed()
    {
        var thing = new SceneObject("Thing", _game.World.SceneObject).Add<MonoEntity>();
        thing.Transform.Position = SquadWorld.Middle + new Vector3(5, 0, 0);
        TimedEvent<GenericTarget> target = default;
        target.Set(thing);
        TargetingHelper.ValidateTarget(ref target, _game.Hero.Transform, 5.1f);
        Assert.True(target.IsSet);
        TargetingHelper.ValidateTarget(ref target, _game.Hero.Transform, 4.9f);
        Assert.False(target.IsSet);

        target.Set(thing);
        thing.SceneObject.DestroyNow();
        Assert.False(target.Value.IsValid);
        Assert.True(target.Value == GenericTarget.None);
    }

    [Fact]
    public void Damage_reaches_only_the_side_that_it_is_meant_for()
    {
        var (near, far) = (_game.AddSleeper(0, 3), _game.AddSleeper(0, 30));
        var blast = new DamageEvent(5, _game.Horde.GetZombie(near).Position, default, default);
        Assert.Equal(5, _game.World.IssueDamageArea(blast, 4, GenericTarget.TargetTypes.AllPlayer));
        Assert.Equal(5, _game.Hero.HitPoints);
        Assert.False(_game.Horde.IsDead(near));

        Expect.More(_game.World.IssueDamageArea(blast, 4, GenericTarget.TargetTypes.AllEnemy), 0);
        Assert.True(_game.Horde.IsDead(near));
        Assert.False(_game.Horde.IsDead(far));
        Assert.Equal(5, _game.Hero.HitPoints);
    }

    [Fact]
    public void A_ray_meets_the_nearest_target_first()
    {
        var id = _game.AddSleeper(0, 6);
        var (hero, up) = (SquadWorld.Middle, Vector3.UnitY);
        Assert.True(_game.World.Dmgcast(new(hero + up + new Vector3(0, 0, -8), Vector3.UnitZ), out var hit, 50, GenericTarget.TargetTypes.All));
        Assert.Same(_game.Hero, hit.Target.Component);
        Assert.True(_game.World.Dmgcast(new(hero + up + new Vector3(0, 0, 20), -Vector3.UnitZ), out hit, 50, GenericTarget.TargetTypes.All));
        Assert.True(hit.Target.EqualsZombie(id));
        Assert.False(_game.World.Dmgcast(new(hero + up + new Vector3(0, 0, -8), Vector3.UnitZ), out _, 5, GenericTarget.TargetTypes.All));
    }
}
