using Kelmora.Store;

namespace Kelmora.Bases;

// What a building costs, uses and earns, with the factors of its slot and its base.
public partial class EBuilding
{
    private ResourceSet _supplyUsage;

    /// <summary>The slot that the building stands in, or will stand in once it is built.</summary>
    protected ESlotBase? HomeSlot => Slot ?? _site?.Slot;

    protected bool IsBeingBuilt => _site is not null;

    /// <summary>The price of building one of these in a slot; on free ground with null.</summary>
    public virtual ResourceSet GetTemplateCost(ESlotBase? slot) =>
        slot is ESlotBuilding building ? building.GetBuildingCost(this) : Type?.Cost ?? ResourceSet.None;

    /// <summary>What the player has paid for the building, levels included.</summary>
    public virtual ResourceSet GetTotalInvestment() => GetTemplateCost(HomeSlot);

    public ResourceSet ModifyUpgradeCost(ResourceSet cost, ESlotBase? slot = null) =>
        !cost.IsNone && (slot ?? HomeSlot) is ESlotBuilding { CostMultiplier: not 1 and var factor }
            ? cost with { Amount = Math.Max(1, cost.Amount * factor) }
            : cost;

    public virtual void ModifyTier(ref StoreItem.TierData tier) => tier.Cost = ModifyUpgradeCost(tier.Cost);

    public ResourceSet ModifyIncome(ResourceSet income, bool jitter) => ModifyIncome(income, HomeSlot, jitter);

    /// <summary>An income as it is paid in a slot: times the slot's factor, then those of the base and the game.</summary>
    /// <param name="home">The base of the free ground where the building may be placed.</param>
    public ResourceSet ModifyIncome(ResourceSet income, ESlotBase? slot, bool jitter, BaseSegment? home = null)
    {
        var factor = slot is ESlotBuilding { IncomeMultiplier: > 0 and var share } ? share : 1;
        return (slot?.Play ?? home?.World?.Play ?? Play)?.ModifyIncome(income, jitter, slot?.Segment ?? home ?? Segment, factor) ?? income;
    }

    /// <summary>Takes the supply that the building uses from the stock, or gives it back.</summary>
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
