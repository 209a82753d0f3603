using Kelmora.Store;
using static Kelmora.Store.Modification;

namespace Kelmora.Tests.Store;

/// <summary>Buying, giving back and loading, with a bank for the test.</summary>
public sealed class StoreContextTests : IDisposable
{
    private static readonly Currency Gold = new() { Name = "Gold" };

    private readonly TestWorld _world = new();
    private readonly Bank _bank;
    private readonly StoreContext_Play _store;
    private readonly List<string> _bought = [];

    public StoreContextTests()
    {
        _bank = new(_world.Add<ResourceItem>()) { Gold = { Currency = Gold } };
        _store = _world.Add<StoreContext_Play>();
        _store.StandardCurrency = Gold;
        _store.Bind(_bank);
        _store.OnPurchase += (_, item) => _bought.Add(item.Name);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Owned_tiers_make_the_state_and_the_last_one_ends_the_sale()
    {
        var union = Item("Union rate", 2, 100, While("StandardFactor*=1.5"));
        _bank.Gold.SetAmount(1000);
        Assert.True(_store.BeginPurchase(union).GetResult().IsSuccess);
        Assert.True(_store.BeginPurchase(union).GetResult().IsSuccess);
        Assert.Equal(2.25f, _store.State.StandardFactor);
        Assert.Equal(StorePurchaseResult.Types.Failed, _store.BeginPurchase(union).GetResult().Type);
        Assert.Equal(1000 - 100 - 400, _bank.Gold.Amount);

        Assert.True(_store.ConsumePurchase(union));
        Assert.Equal(1.5f, _store.State.StandardFactor);
        Assert.Equal(["Union rate", "Union rate"], _bought);
    }

    [Fact]
    public void The_player_never_pays_for_nothing_or_twice_when_a_listener_fails()
    {
        _bank.Gold.SetAmount(100);
        var broken = Item("Broken", 1, 60, Once("Nonsense=1"));
        Assert.Equal(StorePurchaseResult.Types.Failed, _store.BeginPurchase(broken).GetResult().Type);
        Assert.Equal((100, 0), (_bank.Gold.Amount, _store.Purchases.Count));

        _store.OnPurchase += (_, _) => throw new InvalidOperationException("the listener fails");
        var pack = Item("Pack", 0, 60, Once("Standard+=500"));
        Assert.True(_store.BeginPurchase(pack).GetResult().IsSuccess);
        Assert.Equal(540, _bank.Gold.Amount);
        Assert.Equal(1, _store.GetPurchase(pack).TiersPurchased);
        Assert.Contains(_world.Log.Errors, line => line.Contains("the listener fails"));
    }

    [Fact]
    public void Loading_brings_counts_back_without_their_effects_and_builds_the_state_once()
    {
        var (a, b) = (Item("A", 3, 1, While("StandardFactor+=1")), Item("B", 3, 1, Once("Standard+=7")));
        _store.ForcePurchase(a);
        _bought.Clear();
        var watcher = new Watcher();
        _store.RegisterWatcher(watcher, true);
        _store.OverwritePurchases([new(a, 1), new(b, 2)]);
        Assert.Equal(["B"], _bought);
        Assert.Equal((0, 1, 2f), (_bank.Gold.Amount, watcher.Told, _store.State.StandardFactor));

        using (_store.BeginHold())
        {
            _store.OverwritePurchases([]);
            Assert.Equal(1, watcher.Told);
        }
        Assert.Equal((2, 1f, 0), (watcher.Told, _store.State.StandardFactor, _store.Purchases.Count));
    }

    /// <summary>A later version may give every store one more item from the beginning.</summary>
    [Fact]
    public void A_save_from_before_an_item_was_given_to_all_stores_keeps_every_purchase()
    {
        var (first, later, bought) = (Item("First", 3, 1, []), Item("Later", 1, 1, []), Item("Bought", 3, 1, []));
        _store.DefaultPurchased = [first, later];
        _store.ForcePurchase(first);
        _store.ForcePurchase(later);
        _store.OverwritePurchases([new(first, 2), new(bought, 3)]);
        Assert.Equal((2, 1, 3), (_store.GetPurchase(first).TiersPurchased, _store.GetPurchase(later).TiersPurchased, _store.GetPurchase(bought).TiersPurchased));
        _store.OverwritePurchases([new(bought, 1), new(first, 0)]);
        Assert.Equal((0, 1, 1), (_store.GetPurchase(first).TiersPurchased, _store.GetPurchase(later).TiersPurchased, _store.GetPurchase(bought).TiersPurchased));
    }

    [Fact]
    public void A_store_without_a_bank_sells_nothing()
    {
        _store.Bind(null);
        Assert.Equal(StorePurchaseResult.Types.BadCall, _store.BeginPurchase(Item("A", 1, 0, [])).GetResult().Type);
        Assert.Contains(_world.Log.Errors, line => line.StartsWith("Attempted purchase before Store was bound!"));
    }

    internal static CommandData[] While(string command) => [ParseCommand(command) with { Type = CommandData.ModificationTypes.Continuous }];
    internal static CommandData[] Once(string command) => [ParseCommand(command) with { Type = CommandData.ModificationTypes.Instantaneous }];

    internal static StoreItem Item(string name, int tiers, double cost, CommandData[] commands) => new()
    {
        Name = name,
        FileId = name,
        Configuration = { MaxTierCount = tiers,
            Overrides = [new() { Data = new() { Cost = new(Gold, cost), CostFactor = 4, Modification = new() { Commands = commands } } }] },
    };

    private sealed class Watcher : StoreContext.IWatcher
    {
        public int Told;

        public void NotifyStoreChanged(StoreContext context) => Told++;
    }

    private sealed class Bank(ResourceItem gold) : IStoreBridge
    {
        public ResourceItem Gold => gold;
        public bool CanAfford(ResourceSet cost) => cost.Amount <= gold.Amount;
        public bool Consume(ResourceSet cost) => gold.TakeWhole(cost.Amount);
        public void Deliver(ResourceSet income, bool isPurchase) => gold.Deliver(income.Amount);
        public ResourceItemBase? GetResource(Currency? currency) => gold;
    }
}
