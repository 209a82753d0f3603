using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.WorldLogic;

/// <summary>
/// Runs the game's own scripts, and provides what all scripts use: items, dialogues, cinematics and progressions.
/// </summary>
public sealed partial class Coordinator : CoordinatorBase
{
    public CinematicManager? CinematicManager;

    /// <summary>If this isn't empty, only buildings with one of these keywords can be built.</summary>
    public List<string> BuildingWhitelist = [];

    private readonly List<WorldProgression> _progressions = [];

    /// <summary>An item, and the store in which it was searched.</summary>
    public readonly record struct StoreItemBinding(StoreContext? Store, StoreItem? Item)
    {
        [MemberNotNullWhen(true, nameof(Item))]
        public bool IsValid => Item is not null;

        /// <summary>The number of tiers that the player owns.</summary>
        public int GetPurchaseCount() => IsValid && Store is not null ? Store.GetPurchase(Item).TiersPurchased : 0;

        /// <summary>Adds one tier without payment.</summary>
        public void ForcePurchase()
        {
            if (IsValid)
                Store?.ForcePurchase(Item);
        }
    }

    public static Play? Play => Game.Instance?.Play;
    public static World? World => Play?.World;
    public static CrossSceneReference<UIPlay>? PlayUIRef => Game.Instance?.PlayUIRef;

    /// <summary>The interface over the world; null until it has been loaded.</summary>
    public static UIPlay? PlayUI => PlayUIRef?.Instance;

    public static CrossSceneReference<UIDialogueKv>? DialogueUIRef => PlayUI?.DialogueUI;
    public static UIDialogue? DialogueUI => DialogueUIRef?.Instance;

    /// <summary>Finds an item by its id, first in the hero's bag and then in the game's store.</summary>
    public static StoreItemBinding FindItem(string name)
    {
        var item = FindItem(Play?.Store_Inventory, name);
        return item.IsValid ? item : FindItem(Play?.Store_Play, name);
    }

    public static StoreItemBinding FindItem(StoreContext? store, string name) => new(store, store?.GetItemByFileId(name));

    public void RegisterProgresion(WorldProgression progression, bool enable) => _progressions.AddRemove(progression, enable);
}
