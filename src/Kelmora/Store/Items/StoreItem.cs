using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Store;

/// <summary>
/// Something that is bought tier by tier. Tiers are authored sparsely; what one leaves out it takes from the one
/// before, and its price grows by the factor.
/// </summary>
public class StoreItem : Asset, IFileId
{
    /// <summary>Purchases are saved under it.</summary>
    public string? FileId;

    /// <summary>A store offers what shares a bit with its own mask.</summary>
    public int MaskId = 1;

    /// <summary>Given for a while only: nobody owns it, and a save that says so is mistaken.</summary>
    public bool IsForATime;

    public int OrderId;
    public Sprite? FlatIcon;
    public ConfigurationData Configuration = new();

    private TierData[]? _bakedTiers;

    /// <summary>What one tier is called, costs and does.</summary>
    public record struct TierData
    {
        public string? Name;
        public string? Description;
        public Modification? Modification;
        public Sprite? Icon;
        public ResourceSet Cost;

        /// <summary>Multiplies the price from tier to tier; a negative one is added without its sign.</summary>
        public float CostFactor;
    }

    public sealed class ConfigurationData
    {
        /// <summary>An owned tier that fits no more is offered again.</summary>
        public bool RequireTierVerification;

        /// <summary>0 for no limit: then every purchase sells the first tier.</summary>
        public int MaxTierCount = 1;

        public TierOverride[] Overrides = [new() { Data = new TierData { CostFactor = 4 } }];

        public bool IsInfiniteTier => MaxTierCount == 0;
        public bool IsMultiTiered => MaxTierCount != 1;

        /// <summary>Authored for one tier, or, with a negative level, for all from there on.</summary>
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

    /// <summary>Beyond the last tier there is an empty one.</summary>
    public TierData GetTier(int tier)
    {
        if (Configuration.MaxTierCount <= 0)
            return Configuration.Overrides is [var first, ..] ? first.Data : default;
        if (_bakedTiers is null)
            BakeTiers();
        return tier >= 0 && tier < _bakedTiers!.Length ? _bakedTiers[tier] : default;
    }

    /// <summary>What the store would sell next.</summary>
    public TierData GetTier(StoreContext context) => GetTier(context.GetNextTier(this));

    public bool GetIsPurchased(StoreContext context, int tier) => tier < context.GetPurchase(this).TiersPurchased;

    public bool GetIsMaxed(StoreContext context) =>
        Configuration.MaxTierCount > 0 && context.GetNextTier(this) >= Configuration.MaxTierCount;

    public float GetTimeSincePurchase(StoreContext context) => Clock.UnscaledTime - context.GetPurchase(this).PurchaseTime;

    /// <summary>Whether the next tier is meant for this kind of store.</summary>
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
