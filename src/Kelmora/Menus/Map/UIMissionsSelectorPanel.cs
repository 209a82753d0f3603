using Kelmora.Engine.Interface;

namespace Kelmora.Menus;

/// <summary>Lets the squad choose a mission, beside the button that asked for it.</summary>
[StandIn]
public class UIMissionsSelectorPanel : UIMissionsList
{
    public virtual bool IsShowing => false;

    public virtual void BeginShowing(RectTransform source) { }
    public virtual void Hide() { }
}
