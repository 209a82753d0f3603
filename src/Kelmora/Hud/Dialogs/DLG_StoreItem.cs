using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>Offers one item of a store.</summary>
[StandIn]
public class DLG_StoreItem : DialogBox
{
    public virtual void InitialiseAndShow(StoreContext store, StoreItem item) { }
}
