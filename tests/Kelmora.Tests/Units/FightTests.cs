using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Tests.Units;

public sealed class FightTests : IDisposable
{
    private readonly SquadWorld _game = new SquadWorld().Start();

    private ESoldier Hero => _game.Hero;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(60)]
    [InlineData(5)]
    public void The_hero_holds_his_ground_against_ten_as_well_on_a_slow_machine(int framesPerSecond)
    {
        var ids = _game.Surround(10, 9);
        var coins = _game.Game.Coins.Amount;
        for (var seconds = 0; seconds < 16 && ids.Exists(id => !_game.Horde.IsDead(id)); seconds++)
            _game.Run(1, framesPerSecond);

        Assert.True(ids.TrueForAll(_game.Horde.IsDead), $"{ids.FindAll(_game.Horde.IsDead).Count} of 10, {Hero.HitPoints} left");
        Assert.False(Hero.IsDead);
        Assert.Equal(coins + 30, _game.Game.Coins.Amount);
        Assert.Equal(10, Hero.UncommittedXP.Amount);
    }

    [Fact]
    public void A_burst_goes_on_to_the_next_sleeper_when_its_target_falls()
    {
        var (near, far) = (_game.AddSleeper(0, 6), _game.AddSleeper(0.5f, 8));
        _game.Horde.SetAggro(near, Hero.InstanceId);
        _game.Horde.SetAggro(far, Hero.InstanceId);
        _game.Game.RunUntil(() => _game.Horde.IsDead(near));
        _game.Game.RunUntil(() => _game.Horde.IsDead(far), 6);
        Assert.Equal(10, Hero.HitPoints);
        _game.Run(3);
        Assert.False(Hero.CurrentTarget.Target.IsSet);
    }

    /// <summary>Soldiers without an order used to stand beside such a plant until they fell asleep.</summary>
    [Theory]
    [InlineData(4, true)]
    [InlineData(30, false)]
    public void The_hero_shoots_at_the_plant_that_has_stung_him_while_it_is_in_range(float distance, bool isShot)
    {
        var plant = new SceneObject("Plant", _game.World.SceneObject).Add<EBloomSporePlant>();
        plant.Transform.Position = SquadWorld.Middle + new Vector3(0, 0, 4);
        plant.Initialise(null);
        plant.SetContainer(_game.World);
        _game.Game.RunUntil(() => Hero.HitPoints < 10);
        Hero.WarpToPosition(plant.Position - new Vector3(0, 0, distance));
        _game.Run(8);
        Assert.Equal(isShot, plant.IsActivated);
        Assert.False(Hero.CurrentTarget.Target.IsSet);
    }

    [Fact]
    public void The_hero_shoots_back_on_the_march_and_arrives()
    {
        var goal = SquadWorld.Middle + new Vector3(0, 0, 30);
        var id = _game.AddSleeper(-4, 12);
        _game.Squad.AppendTask(new TaskSoldierAttackMove(_game.World, goal, Hero.AutoAttackRange), cancelExisting: false, playEffects: true);
        _game.Horde.SetAggro(id, Hero.InstanceId);
        _game.Run(25);
        Assert.True(_game.Horde.IsDead(id));
        Assert.True(Vector3.Distance(Hero.Position, goal) < 0.3f, $"{Hero.Position}");
    }

    /// <summary>Some weapons let the hero see farther.</summary>
    [Theory]
    [InlineData(1, 14, 17)]
    [InlineData(1.5f, 8, 11)]
    public void The_hero_comes_near_enough_to_the_sleeper_that_he_is_sent_to_fight(float sight, float least, float most)
    {
        Hero.WeaponBinding!.Weapon.Sight = sight;
        var id = _game.AddSleeper(25, 10, "Docile");
        _game.Squad.AppendTask(new TaskSoldierAttackById(_game.World, id), cancelExisting: true, playEffects: true);
        _game.Game.RunUntil(() => _game.Horde.IsDead(id), 15);
        Assert.InRange(Vector3.Distance(Hero.Position, SquadWorld.Middle), least, most);
        _game.Run(0.5);
        Assert.Null(Hero.Task);
    }

    /// <summary>A beast is three times as tall as a soldier. A soldier beside one used to strike at its shins and never fired.</summary>
    [Fact]
    public void A_beast_is_shot_at_also_from_beside_it_and_a_blast_hurts_it_where_shots_land()
    {
        var beast = new SceneObject("Beast", _game.World.SceneObject).Add<EBoss>();
        beast.maxHitPoints = 1000;
        beast.DeltaHitPoints(1000);
        beast.Transform.Position = SquadWorld.Middle + new Vector3(0, 0, 0.5f);
        beast.SetContainer(_game.World);
        Hero.SetTask(new TaskSoldierAttackEntity(beast));
        _game.Run(10);
        Assert.InRange(Hero.WeaponBinding!.TimeSinceLastShot, 0, 2);

        var before = beast.HitPoints;
        _game.World.IssueDamageArea(new DamageEvent(5, new GenericTarget(beast).GetWorldPosition(), default, default), 1, beast);
        Assert.Equal(before - 5, beast.HitPoints);
    }

    [Fact]
    public void A_sleeper_that_comes_too_near_is_struck_and_thrown_back()
    {
        var id = _game.AddSleeper(0, 1.3f, "Docile");
        Hero.SetTask(new TaskSoldierAttackById(_game.World, id));
        _game.Game.RunUntil(() => _game.Horde.IsDead(id), 5);
        Assert.Equal(1, Hero.UncommittedXP.Amount);
    }
}
