using Kelmora.Store;

namespace Kelmora.Bases;

// What it costs, draws and earns, with the factors of its slot and its base.
public partial class EBuilding
{
    private ResourceSet _supplyUsage;

    /// <summary>The slot it stands in, or will once it is built.</summary>
    protected ESlotBase? HomeSlot => Slot ?? _site?.Slot;

    protected bool IsBeingBuilt => _site is not null;

    /// <summary>What it costs to build one of these in a slot, or on free ground.</summary>
    public virtual ResourceSet GetTemplateCost(ESlotBase? slot) =>
        slot is ESlotBuilding building ? building.GetBuildingCost(this) : Type?.Cost ?? ResourceSet.None;

    /// <summary>What was paid for it, levels included.</summary>
    public virtual ResourceSet GetTotalInvestment() => GetTemplateCost(HomeSlot);

    public ResourceSet ModifyUpgradeCost(ResourceSet cost, ESlotBase? slot = null) =>
        !cost.IsNone && (slot ?? HomeSlot) is ESlotBuilding { CostMultiplier: not 1 and var factor }
            ? cost with { Amount = Math.Max(1, cost.Amount * factor) }
            : cost;

    public virtual void ModifyTier(ref StoreItem.TierData tier) => tier.Cost = ModifyUpgradeCost(tier.Cost);

    public ResourceSet ModifyIncome(ResourceSet income, bool jitter) => ModifyIncome(income, HomeSlot, jitter);

    /// <summary>What an income comes to in a slot: times its factor, then those of the base and the game.</summary>
    /// <param name="home">The base of free ground that it may come to stand on.</param>
    public ResourceSet ModifyIncome(ResourceSet income, ESlotBase? slot, bool jitter, BaseSegment? home = null)
    {
        var factor = slot is ESlotBuilding { IncomeMultiplier: > 0 and var share } ? share : 1;
        return (slot?.Play ?? home?.World?.Play ?? Play)?.ModifyIncome(income, jitter, slot?.Segment ?? home ?? Segment, factor) ?? income;
    }

    /// <summary>Draws what it needs, in its present slot, or nothing.</summary>
    public void UpdateSupplyUsage(Play? play, bool enable)
    {
        var usage = enable && Type is not null ? Type.SupplyCost : ResourceSet.None;
        if (Slot is { } slot)
            slot.ModifySupplyCost(ref usage);
        if (usage == _supplyUsage || play is null)
            return;
        ApplySupplyUsage(play, _supplyUsage, false);
        _supplyUsage = usage;
        ApplySupplyUsage(play, _supplyUsage, true);
    }

    public static void ApplySupplyUsage(Play play, ResourceSet amount, bool enable)
    {
        if (!amount.IsNone && play.GetResource(amount.Currency) is ResourceItemCapped supply)
            supply.RegisterAmount(amount.Amount, enable);
    }
}
