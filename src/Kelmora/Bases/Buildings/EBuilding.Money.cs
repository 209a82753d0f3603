using Kelmora.Store;

namespace Kelmora.Bases;

// What it costs, draws and earns, with the factors of its slot and its base.
public partial class EBuilding
{
    /// <summary>Of building one of these in a slot.</summary>
    public ResourceSet GetTemplateCost(ESlotBase? slot) =>
        slot is ESlotBuilding building ? building.GetBuildingCost(this) : Type?.Cost ?? ResourceSet.None;

    /// <summary>What was paid for it, levels included.</summary>
    public virtual ResourceSet GetTotalInvestment() => GetTemplateCost(Slot);

    public ResourceSet ModifyUpgradeCost(ResourceSet cost) => cost;

    public virtual void ModifyTier(ref StoreItem.TierData tier) => tier.Cost = ModifyUpgradeCost(tier.Cost);

    public ResourceSet ModifyIncome(ResourceSet income, bool jitter) => ModifyIncome(income, Slot, jitter);

    public ResourceSet ModifyIncome(ResourceSet income, ESlotBase? slot, bool jitter) => Play?.ModifyIncome(income, jitter) ?? income;
}
