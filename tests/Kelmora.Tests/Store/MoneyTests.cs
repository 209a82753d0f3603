using Kelmora.Store;

namespace Kelmora.Tests.Store;

/// <summary>Amounts of money, and the accounts that hold them.</summary>
public sealed class MoneyTests : IDisposable
{
    private static readonly Currency Gold = new() { Name = "Gold", FileId = "gold" };
    private static readonly Currency Gems = new() { Name = "Gems", FileId = "gems" };

    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(5, 0.5f, false, 2)]
    [InlineData(3, 0.5f, false, 2)]
    [InlineData(0.4, 1, true, 1)]
    [InlineData(-3, 1, true, 1)]
    public void Scaled_amounts_are_whole_with_halves_to_even(double amount, float factor, bool atLeastOne, double expected) =>
        Assert.Equal(expected, ResourceSet.Scale(new(Gold, amount), factor, atLeastOne).Amount);

    [Fact]
    public void Sums_keep_the_first_currency_and_nothing_stands_for_nothing()
    {
        var gold = new ResourceSet(Gold, 5);
        Assert.Equal(gold, ResourceSet.None + gold);
        Assert.Equal(gold, gold + ResourceSet.None);
        Assert.Equal(new ResourceSet(Gold, 3), gold - new ResourceSet(Gems, 2));
        Assert.NotEqual(0, gold.CompareTo(new(Gems, 5)));
        Assert.Same(Currency.AdWatch, Currency.AdWatch);
    }

    [Theory]
    [InlineData(0, "0 Gold")]
    [InlineData(-3, "0 Gold")]
    [InlineData(950, "950 Gold")]
    [InlineData(1200, "1.2k Gold")]
    public void Amounts_are_written_short(double amount, string text) => Assert.Equal(text, new ResourceSet(Gold, amount).ToString());

    [Fact]
    public void An_account_pays_whole_amounts_or_nothing_and_its_counter_rises_with_what_arrives()
    {
        var wallet = _world.Add<ResourceItem>();
        wallet.SetAmount(5);
        Assert.False(wallet.TakeWhole(6));
        Assert.True(wallet.TakeWhole(5));
        Assert.Equal(0, wallet.Amount);

        wallet.Deliver(100, duration: 1, delay: 0.5f);
        Assert.Equal((100, 0), (wallet.Amount, wallet.GetDisplayAmount()));
        _world.Run(1);
        Assert.InRange(wallet.GetDisplayAmount(), 45, 55);
        var second = wallet.Deliver(50, duration: 9, delay: 9);
        second.End(0.2f, 0);
        _world.Run(1);
        Assert.Equal(150, wallet.GetDisplayAmount());
    }

    [Fact]
    public void Watts_in_use_need_room_and_survive_a_reset()
    {
        var watts = (ResourceItemCapped)_world.Scene.Add("Watts").Add(new ResourceItemCapped { StartingCapacity = 10 });
        Assert.Equal((10, 0, false), (watts.Capacity, watts.Amount, watts.IsUnlocked));
        watts.RegisterAmount(7, true);
        Assert.True(watts.CanAfford(3));
        Assert.False(watts.CanAfford(4));
        watts.RegisterCapacity(10, true);
        watts.ResetAmount();
        Assert.Equal((20, 7), (watts.Capacity, watts.Amount));
        watts.RegisterAmount(7, false);
        watts.RegisterCapacity(10, false);
        Assert.Equal((10, 0), (watts.Capacity, watts.Amount));
    }
}
