using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.Units;

/// <summary>Bought equipment that the hero wears or carries.</summary>
public class EquipableItem : StoreItemKv
{
    /// <summary>The looks of the item, by the number of tiers bought.</summary>
    public CustomizableItem[] Visuals = [];

    public CustomizableItem? GetVisuals(StoreContext context)
    {
        var tiers = context.GetPurchase(this).TiersPurchased;
        return Visuals.Length == 0 || tiers <= 0 ? null : Visuals[Math.Min(tiers, Visuals.Length - 1)];
    }
}
