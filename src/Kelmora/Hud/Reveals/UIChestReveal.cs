using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>A chest with something new in it.</summary>
[StandIn]
public class UIChestReveal : UIPageAnimated
{
    public virtual bool IsOpen => true;

    public virtual void Begin(StoreItem item, string title) { }
}
