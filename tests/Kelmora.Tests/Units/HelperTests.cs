using System.IO;
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Persistence;
using Kelmora.Rendering;
using Kelmora.Terrain;
using Kelmora.Units;

namespace Kelmora.Tests.Units;

public sealed class HelperTests : IDisposable
{
    private readonly SquadWorld _game = new SquadWorld().Start();

    private ESoldier Hero => _game.Hero;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_drone_fires_as_many_shots_as_it_has_levels_and_rests()
    {
        Hero.EquipWeapon(null).Forget();
        var drone = new EI_PassiveUpgrade
        {
            UpgradeTemplate = (PassiveUpgrade)new SceneObject("Drone").Add(new PU_DefenseDrone { ShootEffect = new SceneObject("Shots").Add<SE_Bullets>() }),
        };
        drone.SetLevelOnSoldier(Hero, 1);
        drone.SetLevelOnSoldier(Hero, 2);
        // The drone's two shots take two of the sleeper's three hit points, then it rests for two seconds.
        var id = _game.AddSleeper(0, 7);
        _game.Horde.SetAggro(id, Hero.InstanceId);
        _game.Game.RunUntil(() => _game.Horde.GetZombie(id).HitPoints == 1, 3);
        _game.Run(1.5);
        Assert.Equal(1, _game.Horde.GetZombie(id).HitPoints);
        _game.Game.RunUntil(() => _game.Horde.IsDead(id), 3);

        // With automatic attacks off the squad wants to pass unheard, and the drone holds its fire, too.
        _game.Squad.DisableAutoAttack = true;
        id = _game.AddSleeper(0, 7);
        _game.Horde.SetAggro(id, Hero.InstanceId);
        _game.Run(4);
        Assert.Equal(3, _game.Horde.GetZombie(id).HitPoints);

        drone.SetLevelOnSoldier(Hero, 0);
        _game.Run(0.1);
        Assert.Null(_game.World.SceneObject.GetBelow<PU_DefenseDrone>());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Sleepers_that_a_helper_fells_count_for_the_hero(bool isDrone)
    {
        Assets.Register(SoundTable.Make);
        Hero.EquipWeapon(null).Forget();
        new EI_PassiveUpgrade { UpgradeTemplate = isDrone ? Helpers.Drone() : Helpers.RocketRucksack() }.SetLevelOnSoldier(Hero, 3);
        var id = _game.AddSleeper(0, 5);
        _game.Horde.SetAggro(id, Hero.InstanceId);
        _game.Game.RunUntil(() => _game.Horde.IsDead(id), 9);
        Assert.Equal(1, Hero.UncommittedXP.Amount);
    }

    /// <summary>The drone used to hover inside the house beside which the hero stood, and before his face.</summary>
    [Fact]
    public void A_drone_hovers_behind_the_hero_and_only_over_ground_on_which_one_can_walk()
    {
        CameraManager.FindMainCamera()!.Transform.Rotation = Turn.Euler(45, 0, 0);
        var house = new SceneObject("House", _game.World.SceneObject);
        house.Transform.Position = SquadWorld.Middle + new Vector3(5, 0, 0);
        house.Add(new NavObstacle { Size = new(8, 4, 12) });
        new EI_PassiveUpgrade { UpgradeTemplate = (PassiveUpgrade)new SceneObject("Drone").Add(new PU_DefenseDrone()) }.SetLevelOnSoldier(Hero, 1);
        var drone = _game.World.SceneObject.GetBelow<PU_DefenseDrone>()!;
        for (var second = 0; second < 90; second++)
        {
            _game.Run(1, 30);
            Assert.InRange(drone.Transform.Position.X - Hero.Position.X, -4, 1.5f);
            Assert.InRange(drone.Transform.Position.Z - Hero.Position.Z, -0.5f, 4);
        }
    }

    [Fact]
    public void Heroes_of_other_players_wear_the_clothes_that_were_sent()
    {
        var look = Assets.Find<PlayerCustomizations>(Wardrobe.PlainLook)!;
        var dressed = look.CloneSelf();
        dressed.SetItems([Wardrobe.Find("Hard hat 2"), Wardrobe.Find("Rifle")]);
        using var stream = new MemoryStream();
        using (var writer = new JsonBinaryWriter(stream))
            dressed.Serialize(new JBScope(writer));

        var body = new SceneObject("Guest", _game.World.SceneObject);
        var guest = body.Add<EMPNPC>();
        guest.Customizations = look;
        guest.SetContainer(_game.World);
        guest.InitialiseHero(new NetHero { PlayerFitout = stream.ToArray() });
        Assert.Equal(dressed.Hash, guest.Customizations.Hash);

        _game.Game.Log.Expect("Guest");
        guest.InitialiseHero(new NetHero { PlayerFitout = [1, 2, 3] });
        Assert.Equal(dressed.Hash, guest.Customizations.Hash);
    }

    [Theory]
    [InlineData(16, false, true, false)]
    [InlineData(8, false, false, true)]
    [InlineData(8, true, true, false)]
    public void A_hired_soldier_stops_only_for_sleepers_within_his_reach_and_while_the_squad_fights(float distance, bool isDark, bool isThere, bool isHit)
    {
        _game.Squad.DisableAutoAttack = isDark;
        var body = new SceneObject("Guest", _game.World.SceneObject);
        body.Transform.Position = SquadWorld.Middle + new Vector3(0, 0, -30);
        var guest = body.Add<EMPNPC>();
        guest.Weapon = _game.Rifle;
        guest.Model = UnitFigure.Fit(body, People.Soldier());
        guest.SetContainer(_game.World);
        guest.Initialise(null);
        guest.SetFollow(_game.Squad, new(0, 0, -5));
        var id = _game.AddSleeper(0, 0);
        _game.Horde.SetAggro(id, Hero.InstanceId);
        var index = _game.Horde.Resolve(id);
        _game.Horde.Zombies[index].HitPoints = 255;
        for (var i = 0; i < 100; i++)
        {
            // The sleeper stays at the same distance from him.
            _game.Horde.SetZombiePosition(index, ref _game.Horde.Zombies[index], guest.Position + new Vector3(distance, 0, 0));
            _game.Run(0.1, 30);
        }
        Assert.Equal((isThere, isHit), (Vector3.Distance(guest.Position, guest.PlaceInSquad) < 1, _game.Horde.GetZombie(id).HitPoints < 255));
    }

    [Fact]
    public void People_stand_side_by_side_and_fight_when_they_are_told_to()
    {
        var place = new SceneObject("Yard", _game.World.SceneObject).Add<NPCContainer>();
        place.Transform.Position = SquadWorld.Middle + new Vector3(-20, 0, 10);
        place.SetContainer(_game.World);
        var people = new EAINPC[3];
        for (var i = 0; i < people.Length; i++)
        {
            var body = new SceneObject($"person {i}", _game.World.SceneObject);
            body.Transform.Position = SquadWorld.Middle + new Vector3(-14, 0, 4 + i);
            people[i] = body.Add<EAINPC>();
            people[i].Weapon = _game.Rifle;
            people[i].Model = UnitFigure.Fit(body, People.Soldier());
            people[i].SetContainer(place);
        }
        _game.Run(6);
        for (var i = 0; i < people.Length; i++)
            Assert.True(Vector3.Distance(place.Position + new Vector3(i, 0, 0), people[i].Position) < 0.3f, $"{i}: {people[i].Position - place.Position}");

        var id = _game.Horde.PackZombieId(_game.Horde.AddZombie(place.Position + new Vector3(0, 0, 8), 0));
        people[1].SetTask(new TaskSoldierAttackById(_game.World, id));
        var coins = _game.Game.Coins.Amount;
        _game.Game.RunUntil(() => _game.Horde.IsDead(id), 8);
        Assert.Equal(coins, _game.Game.Coins.Amount);
    }
}
