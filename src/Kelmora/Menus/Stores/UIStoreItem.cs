using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>The card of an item in a store.</summary>
[StandIn]
public class UIStoreItem : UIPlayComponent, IUIItem<StoreItemPair>
{
    public StoreItemPair Item { get; set; }

    public virtual void Initialise(StoreItemPair item)
    {
        Item = item;
        SceneObject.Active = item.IsValid;
    }
}
