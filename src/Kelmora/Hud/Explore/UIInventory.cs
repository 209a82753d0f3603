using System.Threading.Tasks;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>The hero's bag: the items of some kinds that he owns, with the ones he uses marked.</summary>
public sealed class UIInventory : UICommandPanel, IUIStoreContext
{
    public CrossSceneReference<StoreContext>? Inventory;

    /// <summary>A bit mask: the bag lists items that share a bit with it.</summary>
    public int Mask = -1;

    public UIStoreItem? ItemTemplate;

    /// <summary>The mark of the weapon in the hero's hands, and of upgrades that always work.</summary>
    public Sprite? SelectedIcon;

    private UIItemBinding<StoreItemPair, UIStoreItem>? _items;

    public ESoldier? Soldier { get; private set; }
    public StoreContext? Store { get; private set; }

    public override void InitialiseAndShow(Component? component)
    {
        Soldier = component as ESoldier;
        base.InitialiseAndShow(component);
    }

    public override void Activate()
    {
        base.Activate();
        FindStore().Forget();
    }

    public int GetItemTierLimit(UIStoreItem item) => int.MaxValue;

    public Sprite? GetStateIcon(UIStoreItem item, StoreItemStates state) =>
        item.Item.Item is EI_PassiveUpgrade || Soldier is { Weapon: { } weapon } && ReferenceEquals(item.Item.Item, weapon) ? SelectedIcon : null;

    /// <summary>Items that the hero owns have no price.</summary>
    public void ModifyTier(ref StoreItem.TierData tier) => tier.Cost = ResourceSet.None;

    /// <summary>Puts a weapon into the hero's hands. An ability is selected in the kit instead, and the bag closes.</summary>
    public void SelectItem(UIStoreItem item)
    {
        if (item.Item.Item is EI_Weapon weapon && !ReferenceEquals(weapon, Soldier?.Weapon))
            Soldier?.EquipWeapon(weapon).Forget();
        else if (item.Item.Item is Ability ability && FindKit(ability) is { } kit)
        {
            CancelDialog();
            kit.SelectItem(item);
        }
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (Store is not { } store || ItemTemplate is null)
            return;
        _items ??= new(ItemTemplate);
        using var pass = _items.BeginFilling();
        foreach (var item in store.AvailableItems)
            if ((item.MaskId & Mask) != 0 && item.GetIsPurchased(store, 0))
                pass.RequireItem(new StoreItemPair(store, item));
    }

    private UIStoreQSPanel? FindKit(Ability ability) =>
        PlayUI?.ExplorePanel?.GetObjectNoLoad() is { } panel ? Array.Find(panel.QSPanels, kit => kit.GetContainsItem(ability)) : null;

    private async ValueTask FindStore()
    {
        // The hero's own items belong to the running game. Other bags may lie in a scene that has to be loaded.
        Store = Inventory is { } reference ? await reference : Play?.Store_Inventory;
    }
}
