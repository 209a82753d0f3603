using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>Presents something new.</summary>
[StandIn]
public class UIItemReveal : UIPageAnimated
{
    public virtual void InitialiseAndShow(object item) { }
}
