using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora;

// The bank: everything that costs or pays goes through here.
public sealed partial class Play
{
    private const float PurchaseDuration = 1;
    private const float PurchaseDelay = 0.5f;

    public enum StoreTypes
    {
        Game = 0,
        Play = 1,
        Inventory = 2,
        BaseSegment = 3,
    }

    public bool CanAfford(ResourceSet cost)
    {
        if (cost.IsNone)
            return true;
        if (cost.IsAdvert)
            return Game.Instance is { AdvertManager: { } adverts } && adverts.GetIsAdvertReady();
        return GetResource(cost.Currency)?.CanAfford(cost.Amount) == true;
    }

    /// <summary>All or nothing.</summary>
    public bool Consume(ResourceSet cost)
    {
        if (cost.IsNone)
            return true;
        if (GetResource(cost.Currency)?.TakeWhole(cost.Amount) != true)
            return false;
        // Gems are too dear for the other half of a double click.
        if (ReferenceEquals(cost.Currency, PremiumResource))
            PointerSystem.Current?.SpendPress();
        return true;
    }

    public void Deliver(ResourceSet income) => Deliver(income, isPurchase: false);

    /// <summary>A purchase lets the counter show what came in.</summary>
    public void Deliver(ResourceSet income, bool isPurchase)
    {
        if (GetResource(income.Currency) is not { } resource)
        {
            Log.Error($"Failed to find {income.Currency} in resources list");
            return;
        }
        if (!resource.IsUnlocked)
            BeginResourceUnlock(income).Forget();
        if (isPurchase)
            resource.Deliver(income.Amount, PurchaseDuration, PurchaseDelay);
        else
            resource.Deliver(income.Amount);
    }

    public ResourceItemBase? GetResource(Currency? currency)
    {
        foreach (var resource in Resources)
            if (ReferenceEquals(resource.Currency, currency))
                return resource;
        return null;
    }

    public IReadOnlyList<ResourceItemBase> GetResources() => Resources;

    public StoreContext? GetStore(StoreTypes type) => type switch
    {
        StoreTypes.Play => Store_Play,
        StoreTypes.Inventory => Store_Inventory,
        StoreTypes.Game => throw new NotImplementedException(),
        _ => null,
    };

    public Color GetColor(ResourceSet cost) => GetResource(cost.Currency) is not { } resource ? Color.White
        : resource.CanAfford(cost.Amount) ? resource.Normal.Color : resource.NotAffordable.Color;

    public ResourceSet GetIncomePerMinute() => new(StandardResource, World?.EstimateIncomePerMinute(StandardResource) ?? 0);

    /// <summary>Standard income grows by what was bought for it, here and in its base: all factors first, then whole amounts of at least 1.</summary>
    /// <param name="enableJitter">The rest is paid by chance, and so comes to what is shown.</param>
    /// <param name="factor">Of its slot, on any income.</param>
    public ResourceSet ModifyIncome(ResourceSet income, bool enableJitter, BaseSegment? segment = null, float factor = 1)
    {
        if (income.Currency?.Flags.HasFlag(Currency.CurrencyFlags.Standard) == true)
            factor *= (Store_Play?.State.StandardFactor ?? 1) * (segment?.StoreContext?.State.StandardIncomeFactor ?? 1);
        if (income.Amount == 0 || factor == 1)
            return income;
        var amount = income.Amount * factor;
        return income with { Amount = Math.Max(1, enableJitter ? Math.Floor(amount + Chance.Float()) : Math.Round(amount)) };
    }

    /// <summary>A base earned while nobody watched.</summary>
    public void NotifyIdleIncome(ResourceSet income, BaseSegment? segment)
    {
        if (segment is not null)
            IdleIncome?.Deliver(segment, income);
    }

    /// <summary>Icons fly to the counter, which rises as they arrive. The caller delivers the amount itself.</summary>
    public void DisplayDeliver(ResourceSet income, Transform? source, float delay)
    {
        if (World?.Effects?.ResourceZoomer is not { } zoomer)
            return;
        var burst = new ResourceZoomer.Instance(income) { Source = source, StartTime = Clock.Time + delay };
        zoomer.AddInstance(ref burst);
        var fade = MathF.Abs(burst.DestTimeFade);
        GetResource(income.Currency)?.CreateDisplayModifier(income.Amount, fade, burst.Duration + delay - fade);
    }

    /// <summary>Shows a currency that the player gets for the first time.</summary>
    public static async ValueTask BeginResourceUnlock(ResourceSet income)
    {
        if (Game.Instance is not { PlayUIRef: { } reference })
            return;
        var hud = await reference;
        if (hud.IsAlive())
            hud.ShowRevealDialog(income, "Got {0}");
    }
}
