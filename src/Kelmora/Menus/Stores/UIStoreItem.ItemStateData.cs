namespace Kelmora.Menus;

public partial class UIStoreItem
{
    /// <summary>The present state of a card.</summary>
    /// <param name="DisplayTier">The tier whose texts and price are shown.</param>
    /// <param name="PurchaseLevel">The tier that a purchase would buy.</param>
    /// <param name="PurchaseCount">How many tiers were bought.</param>
    public readonly record struct ItemStateData(int DisplayTier, int PurchaseLevel, int PurchaseCount, StoreItemStates State)
    {
        public bool IsAvailable => (State & StoreItemStates.Available) != 0;
        public bool IsLocked => (State & StoreItemStates.Locked) != 0;
        public bool IsPurchased => (State & StoreItemStates.Purchased) != 0;
        public bool IsMaxed => (State & StoreItemStates.Maxed) != 0;
        public bool IsAffordable => (State & StoreItemStates.Affordable) != 0;
    }
}
