using Kelmora.Menus;

namespace Kelmora.Hud;

/// <summary>What lies over the land while the squad is steered.</summary>
[StandIn]
public class UIExplorePanel : UIPlayComponent
{
    /// <summary>What the hero has at hand.</summary>
    public UIStoreQSPanel[] QSPanels = [];

    public UIButtonPrompts? ButtonPrompts;
    public UIVehiclePanel? Panel_Vehicle;

    public void RegisterRequirePanel(Component panel, bool enable) { }
}
