using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora;

// The player's money: all costs and payments go through these methods.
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

    /// <summary>
    /// Takes the cost from the player's money. Returns false, and takes nothing, when the player can't pay all of it.
    /// </summary>
    public bool Consume(ResourceSet cost)
    {
        if (cost.IsNone)
            return true;
        if (GetResource(cost.Currency)?.TakeWhole(cost.Amount) != true)
            return false;
        // The press is used up, so that the second half of a double click doesn't spend gems again.
        if (ReferenceEquals(cost.Currency, PremiumResource))
            PointerSystem.Current?.SpendPress();
        return true;
    }

    public void Deliver(ResourceSet income) => Deliver(income, isPurchase: false);

    /// <summary>
    /// Adds the income to the player's money. For a purchase, the counter rises slowly, so that the
    /// player sees what came in.
    /// </summary>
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

    /// <summary>
    /// Applies the upgrades of the game and of the base to standard income. A changed amount is whole, and at least 1.
    /// </summary>
    /// <param name="enableJitter">
    /// Whether to round up or down at random, so that many payments together come to the exact amount.
    /// </param>
    /// <param name="factor">The factor of the building's slot, which applies to income of any currency.</param>
    public ResourceSet ModifyIncome(ResourceSet income, bool enableJitter, BaseSegment? segment = null, float factor = 1)
    {
        if (income.Currency?.Flags.HasFlag(Currency.CurrencyFlags.Standard) == true)
            factor *= (Store_Play?.State.StandardFactor ?? 1) * (segment?.StoreContext?.State.StandardIncomeFactor ?? 1);
        if (income.Amount == 0 || factor == 1)
            return income;
        var amount = income.Amount * factor;
        return income with { Amount = Math.Max(1, enableJitter ? Math.Floor(amount + Chance.Float()) : Math.Round(amount)) };
    }

    /// <summary>Records what a base earned while the player was away.</summary>
    public void NotifyIdleIncome(ResourceSet income, BaseSegment? segment)
    {
        if (segment is not null)
            IdleIncome?.Deliver(segment, income);
    }

    /// <summary>
    /// Shows icons that fly to the counter, which rises as they arrive. The caller has to deliver the amount itself.
    /// </summary>
    public void DisplayDeliver(ResourceSet income, Transform? source, float delay)
    {
        if (World?.Effects?.ResourceZoomer is not { } zoomer)
            return;
        var burst = new ResourceZoomer.Instance(income) { Source = source, StartTime = Clock.Time + delay };
        zoomer.AddInstance(ref burst);
        var fade = MathF.Abs(burst.DestTimeFade);
        GetResource(income.Currency)?.CreateDisplayModifier(income.Amount, fade, burst.Duration + delay - fade);
    }

    /// <summary>Shows the player a currency that he gets for the first time.</summary>
    public static async ValueTask BeginResourceUnlock(ResourceSet income)
    {
        if (Game.Instance is not { PlayUIRef: { } reference })
            return;
        var hud = await reference;
        if (hud.IsAlive())
            hud.ShowRevealDialog(income, "Got {0}");
    }
}
