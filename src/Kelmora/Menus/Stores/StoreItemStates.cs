namespace Kelmora.Menus;

/// <summary>The state of a store item for the player.</summary>
[Flags]
public enum StoreItemStates
{
    Available = 1,
    Locked = 2,
    Purchased = 4,
    Maxed = 8,
    Affordable = 16,
}
