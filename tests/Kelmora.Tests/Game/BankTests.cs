using Kelmora.Bases;
using Kelmora.Store;

namespace Kelmora.Tests.Game;

public sealed class BankTests : IDisposable
{
    private readonly GameWorld _game = new();
    private readonly Play _play;

    public BankTests()
    {
        _game.Extend = world =>
        {
            var play = world.SceneObject.GetAbove<Play>()!;
            play.Store_Play = play.SceneObject.Add<StoreContext_Play>();
            play.Store_Inventory = play.SceneObject.Add<StoreContext_Inventory>();
        };
        _game.Start();
        _play = _game.Play;
    }

    public void Dispose() => _game.Dispose();

    /// <summary>An item whose one tier holds a command for as long as it is owned.</summary>
    private static StoreItem Upgrade(string command) => new()
    {
        Configuration = { Overrides = [new() { Data = { Modification = new()
                { Commands = [Modification.ParseCommand(command) with { Type = Modification.CommandData.ModificationTypes.Continuous }] } } }] },
    };

    private ResourceSet Coins(double amount) => new(_play.StandardResource, amount);

    [Fact]
    public void A_price_is_paid_whole_or_not_at_all()
    {
        Assert.True(_play.CanAfford(Coins(500)));
        Assert.False(_play.CanAfford(Coins(500.5)));
        Assert.False(_play.Consume(Coins(501)));
        Assert.True(_play.Consume(Coins(499)));
        Assert.Equal(1, _game.Coins.Amount);

        Assert.True(_play.CanAfford(ResourceSet.None));
        Assert.True(_play.Consume(ResourceSet.None));
        Assert.False(_play.CanAfford(new ResourceSet(Currency.AdWatch, 1)));
        Assert.False(_play.Consume(new ResourceSet(new Currency(), 1)));
        _play.Deliver(new ResourceSet(new Currency { Name = "Shells" }, 1));
        Assert.Contains(_game.Log.Errors, line => line.StartsWith("Failed to find") && line.EndsWith("in resources list"));
    }

    [Theory]
    [InlineData(1, 2.4, 2.4)]
    [InlineData(1.5f, 3, 4)]
    [InlineData(0.1f, 2, 1)]
    [InlineData(1.5f, 0, 0)]
    public void Standard_income_grows_in_whole_amounts(float factor, double amount, double expected)
    {
        _play.Store_Play!.ForcePurchase(Upgrade($"StandardFactor={factor}"));
        Assert.Equal(expected, _play.ModifyIncome(Coins(amount), enableJitter: false).Amount);
        var gems = new ResourceSet(_play.PremiumResource, amount);
        Assert.Equal(gems, _play.ModifyIncome(gems, enableJitter: true));
    }

    [Theory]
    [InlineData(5, true, false)]
    [InlineData(3, true, true)]
    [InlineData(6, false, false)]
    public void Turrets_are_revealed_at_the_level_reached_and_sold_two_below(int level, bool isRevealed, bool isPurchasable)
    {
        _game.World.ChallengeSystem!.Statistics.MaxTurretGlobalLevel = 7;
        var state = _play.GetTurretUnlockState(new TurretType { BaseLevel = 2 }, level);
        Assert.Equal((isRevealed, isPurchasable), (state.IsRevealed, state.IsPurchasable));
    }

    [Fact]
    public void Purchases_come_back_in_their_order_and_unknown_ones_are_left_out()
    {
        StoreItem[] items = [new() { Name = "Boots", FileId = "boots" }, new() { Name = "Gift", FileId = "-" }, new() { Name = "Lamp", FileId = "lamp" }];
        Buy(items[2], items[0], items[1], items[2]);
        _game.Game.SaveGame();

        _game.Extend += world => world.SceneObject.GetAbove<Play>()!.Store_Inventory!.AvailableItems.AddRange(items[..1]);
        _game.Start();
        Assert.Equal([("Boots", 1)], _game.Play.Store_Inventory!.Purchases.Select(purchase => (purchase.Item.Name, purchase.TiersPurchased)));
        Assert.Contains("Failed to find item lamp", _game.Log.Errors);

        void Buy(params StoreItem[] bought)
        {
            _play.Store_Inventory!.AvailableItems.AddRange(items);
            foreach (var item in bought)
                _play.Store_Inventory.ForcePurchase(item);
        }
    }
}
