using Kelmora.Gui;
using Kelmora.Units;

namespace Kelmora.Menus;

/// <summary>The page on which the hero aims and fires at the range.</summary>
[StandIn]
public class UIFiringRange : UIPage
{
    public virtual void InitialiseAndShow(EFiringRange range, ESoldier? soldier) { }

    /// <summary>The soldier who shoots.</summary>
    public virtual ESoldier? Soldier => null;

    /// <summary>All dummies have been hit.</summary>
    public virtual void NotifyComplete() { }
}
