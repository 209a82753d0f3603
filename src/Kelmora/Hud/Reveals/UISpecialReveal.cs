using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>Celebrates something.</summary>
[StandIn]
public class UISpecialReveal : UIPageAnimated
{
    public virtual void Begin(string title, string text, Sprite? icon) { }
}
