using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>Tells something, with a picture.</summary>
[StandIn]
public class DLG_MessageIcon : DialogBox
{
    public virtual void InitialiseAndShow(string title, string message, Sprite? icon) { }
}
