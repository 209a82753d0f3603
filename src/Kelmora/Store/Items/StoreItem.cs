using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Store;

/// <summary>
/// An item that is bought in tiers. What isn't set for a tier is taken from the tier before, and
/// the price rises by a factor.
/// </summary>
public class StoreItem : Asset, IFileId
{
    /// <summary>The id under which purchases of the item are saved.</summary>
    public string? FileId;

    /// <summary>A bit mask. A store offers the items that have a bit in common with the store's own mask.</summary>
    public int MaskId = 1;

    /// <summary>
    /// True for an item that only gives a bonus for a limited time. It is never owned, so a purchase
    /// of it in a save is ignored.
    /// </summary>
    public bool IsForATime;

    /// <summary>With this many of an item that is used up, the player can buy no more, only find some; 0 for no limit.</summary>
    public int FullCount;

    public int OrderId;
    public Sprite? FlatIcon;
    public ConfigurationData Configuration = new();

    private TierData[]? _bakedTiers;

    /// <summary>The name, price and effect of one tier.</summary>
    public record struct TierData
    {
        public string? Name;
        public string? Description;
        public Modification? Modification;
        public Sprite? Icon;
        public ResourceSet Cost;

        /// <summary>
        /// The factor between the prices of two tiers. If it is negative, its absolute value is
        /// added to the price instead.
        /// </summary>
        public float CostFactor;
    }

    public sealed class ConfigurationData
    {
        /// <summary>True when an owned tier is sold again once its effect is no longer valid in the store.</summary>
        public bool RequireTierVerification;

        /// <summary>The number of tiers. 0 means no limit: then every purchase buys the first tier.</summary>
        public int MaxTierCount = 1;

        public TierOverride[] Overrides = [new() { Data = new TierData { CostFactor = 4 } }];

        public bool IsInfiniteTier => MaxTierCount == 0;
        public bool IsMultiTiered => MaxTierCount != 1;

        /// <summary>The data of one tier or, with a negative level, of all tiers from that level on.</summary>
        public struct TierOverride
        {
            public int LevelId;
            public TierData Data;

            internal readonly bool AppliesTo(int tier) => LevelId < 0 ? tier >= -LevelId : tier == LevelId;
        }
    }

    string? IFileId.FileId => FileId;

    public int TierCount => Math.Max(1, Configuration.MaxTierCount);
    public bool IsInfiniteTier => Configuration.IsInfiniteTier;
    public bool IsMultiTiered => Configuration.IsMultiTiered;

    /// <summary>Returns a tier. After the last one, the result is an empty tier.</summary>
    public TierData GetTier(int tier)
    {
        if (Configuration.MaxTierCount <= 0)
            return Configuration.Overrides is [var first, ..] ? first.Data : default;
        if (_bakedTiers is null)
            BakeTiers();
        return tier >= 0 && tier < _bakedTiers!.Length ? _bakedTiers[tier] : default;
    }

    /// <summary>The tier that the store would sell next.</summary>
    public TierData GetTier(StoreContext context) => GetTier(context.GetNextTier(this));

    public bool GetIsPurchased(StoreContext context, int tier) => tier < context.GetPurchase(this).TiersPurchased;

    public bool GetIsMaxed(StoreContext context) => Configuration.MaxTierCount > 0 ? context.GetNextTier(this) >= Configuration.MaxTierCount
        : FullCount > 0 && context.GetPurchase(this).TiersPurchased >= FullCount;

    public float GetTimeSincePurchase(StoreContext context) => Clock.UnscaledTime - context.GetPurchase(this).PurchaseTime;

    /// <summary>
    /// True when the next tier can be bought in this kind of store. For a tier without an effect the result is
    /// <paramref name="defaultValue"/>.
    /// </summary>
    public bool AppliesToContext(StoreContext context, bool defaultValue)
    {
        var tier = context.GetNextTier(this);
        if (Configuration.MaxTierCount > 0)
            tier = Math.Min(tier, Configuration.MaxTierCount - 1);
        if (GetTier(tier).Modification is not { } modification)
            return defaultValue;
        for (var type = context.GetType(); type is not null; type = type.BaseType)
            if (Array.IndexOf(modification.ValidContexts, type.Name) >= 0)
                return true;
        return false;
    }

    public void BakeTiers()
    {
        _bakedTiers = [];
        if (Configuration.MaxTierCount <= 0)
            return;
        if (Configuration.Overrides.Length == 0)
        {
            Log.Error($"Item {this} has tiers, but none is authored.", this);
            return;
        }
        var tiers = new TierData[Configuration.MaxTierCount];
        for (var i = 0; i < tiers.Length; i++)
            tiers[i] = BakeTier(i, i == 0 ? Configuration.Overrides[0].Data : tiers[i - 1]);
        _bakedTiers = tiers;
    }

    private TierData BakeTier(int index, in TierData previous)
    {
        var tier = default(TierData);
        var isRange = false;
        foreach (var authored in Configuration.Overrides)
            if (authored.AppliesTo(index))
                (tier, isRange) = (authored.Data, authored.LevelId != index);
        if (string.IsNullOrEmpty(tier.Name))
            tier.Name = previous.Name;
        if (string.IsNullOrEmpty(tier.Description))
            tier.Description = previous.Description;
        tier.Modification ??= previous.Modification;
        tier.Icon ??= previous.Icon;
        if (tier.CostFactor == 0)
            tier.CostFactor = previous.CostFactor;
        if (isRange || tier.Cost.IsNone)
            tier.Cost = tier.CostFactor > 0
                ? ResourceSet.Scale(previous.Cost, tier.CostFactor, atLeastOne: true)
                : ResourceSet.Add(previous.Cost, -tier.CostFactor);
        return tier;
    }
}
