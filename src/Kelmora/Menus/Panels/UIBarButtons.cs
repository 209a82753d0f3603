using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>The buttons of a base: one for each of its buildings.</summary>
[StandIn]
public class UIBarButtons : UIPlayComponent
{
    public virtual void SetCollapsed(bool newCollapsed) { }

    /// <summary>The place of an entity's button; -1 when it has none.</summary>
    public virtual int GetBaseTab(Component? entity) => -1;
}
