using System.Threading.Tasks;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>The hero's bag: what he owns of a kind, and what he holds of it.</summary>
public sealed class UIInventory : UICommandPanel, IUIStoreContext
{
    public CrossSceneReference<StoreContext>? Inventory;

    /// <summary>What is listed shares a bit with it.</summary>
    public int Mask = -1;

    public UIStoreItem? ItemTemplate;

    /// <summary>Marks what he holds, and what serves him wherever he goes.</summary>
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

    /// <summary>What he owns has no price.</summary>
    public void ModifyTier(ref StoreItem.TierData tier) => tier.Cost = ResourceSet.None;

    /// <summary>He takes it into his hands. What is thrown goes there by way of the kit, and the bag is out of its way.</summary>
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
        // The hero's own things belong to the running game; other bags may lie in another scene.
        Store = Inventory is { } reference ? await reference : Play?.Store_Inventory;
    }
}
