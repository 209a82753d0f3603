using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.WorldLogic;

/// <summary>The game's own scripts, and what scripts of all kinds share: items by name, speech, cinematics, progressions.</summary>
public sealed partial class Coordinator : CoordinatorBase
{
    public CinematicManager? CinematicManager;

    /// <summary>While there are any, only buildings with one of these keywords can be built.</summary>
    public List<string> BuildingWhitelist = [];

    private readonly List<WorldProgression> _progressions = [];

    /// <summary>An item, and the store that knows it.</summary>
    public readonly record struct StoreItemBinding(StoreContext? Store, StoreItem? Item)
    {
        [MemberNotNullWhen(true, nameof(Item))]
        public bool IsValid => Item is not null;

        /// <summary>How many tiers of it are owned.</summary>
        public int GetPurchaseCount() => IsValid && Store is not null ? Store.GetPurchase(Item).TiersPurchased : 0;

        /// <summary>Gives one more tier, for nothing.</summary>
        public void ForcePurchase()
        {
            if (IsValid)
                Store?.ForcePurchase(Item);
        }
    }

    public static Play? Play => Game.Instance?.Play;
    public static World? World => Play?.World;
    public static CrossSceneReference<UIPlay>? PlayUIRef => Game.Instance?.PlayUIRef;

    /// <summary>The HUD, while it is there.</summary>
    public static UIPlay? PlayUI => PlayUIRef?.Instance;

    public static CrossSceneReference<UIDialogueKv>? DialogueUIRef => PlayUI?.DialogueUI;
    public static UIDialogue? DialogueUI => DialogueUIRef?.Instance;

    /// <summary>Looks in the hero's bag and then in the game's store.</summary>
    public static StoreItemBinding FindItem(string name)
    {
        var item = FindItem(Play?.Store_Inventory, name);
        return item.IsValid ? item : FindItem(Play?.Store_Play, name);
    }

    public static StoreItemBinding FindItem(StoreContext? store, string name) => new(store, store?.GetItemByFileId(name));

    public void RegisterProgresion(WorldProgression progression, bool enable) => _progressions.AddRemove(progression, enable);
}
