using Kelmora.Content.Kinds;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Tests.Units;

public sealed class SquadSaveTests : IDisposable
{
    private readonly SquadWorld _game;
    private ESoldier _second = null!;

    public SquadSaveTests()
    {
        _game = new SquadWorld { Extend = Build };
        _game.Start();
    }

    private ESoldier Hero => _game.Hero;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_fight_that_is_saved_goes_on_without_its_orders()
    {
        _game.Surround(6, 8);
        Hero.SetLevel(2);
        for (var i = 0; i < 7; i++)
            Hero.NotifyKillZombie(1);
        Hero.IssueDamage(new DamageEvent(4, Hero.Position, default, default));
        _second.IssueDamage(new DamageEvent(99, Hero.Position, default, default));
        _second.EquipWeapon(null).Forget();
        _game.Squad.AppendTask(new TaskMove(SquadWorld.Middle + new Vector3(20, 0, 0)), cancelExisting: true, playEffects: true);
        _game.Run(1);
        _game.Squad.DisableAutoAttack = true;
        var (place, experience) = (Hero.Position, Hero.UncommittedXP.Amount);
        _game.Game.Game.SaveGame();

        _game.Start();
        Assert.True(Vector3.Distance(place, Hero.Position) < 0.5f, $"{place} {Hero.Position}");
        Assert.Equal((6, 2, experience), (Hero.HitPoints, Hero.Level, Hero.UncommittedXP.Amount));
        Assert.Same(_game.Rifle, Hero.WeaponBinding?.Weapon);
        _game.Run(ESoldier.RespawnDuration / 2);
        Assert.True(_second.IsDead);
        Assert.Null(_second.Weapon);
        Assert.Empty(_game.Squad.Tasks);
        Assert.True(_game.Squad.DisableAutoAttack);
        Assert.Null(Hero.Task);

        _game.Game.Game.SaveGame();
        _game.Game.Time.Advance(ESoldier.RespawnDuration * 2);
        _game.Start();
        Assert.False(_second.IsDead);
        Assert.Empty(_game.Game.Log.Errors);
    }

    [Fact]
    public void Bought_health_does_not_grow_with_every_load()
    {
        var hat = _game.Game.Play.Store_Inventory!.GetItemByFileId("hat")!;
        _game.Game.Play.Store_Inventory.ForcePurchase(hat);
        _game.Run(0.1);
        Assert.Equal((15, 15), (Hero.HitPoints, Hero.MaxHitPoints));
        for (var i = 0; i < 3; i++)
        {
            _game.Game.Game.SaveGame();
            _game.Start();
            _game.Run(0.1);
            Assert.Equal((15, 15), (Hero.HitPoints, Hero.MaxHitPoints));
        }
    }

    private void Build(World world)
    {
        var play = _game.Game.Play;
        play.Store_Inventory = play.SceneObject.Add<StoreContext_Inventory>();
        play.Store_Inventory.AvailableItems =
        [
            _game.Rifle,
            new StoreItem
            {
                Name = "Hat", FileId = "hat",
                Configuration = new()
                {
                    Overrides =
                    [
                        new()
                        {
                            Data = new()
                            {
                                Modification = StoreItems.Does(nameof(StoreContext_Inventory), StoreItems.While("StrengthFactor*=1.5")),
                            },
                        },
                    ],
                },
            },
        ];
        _second = _game.AddSoldier(world, "second", SquadWorld.Middle + new Vector3(3, 0, 0));
        world.Squad = world.SceneObject.Add<Squad>();
        world.Squad.RegisterSolider(world.Soldier!, true);
        world.Squad.RegisterSolider(_second, true);
    }
}
