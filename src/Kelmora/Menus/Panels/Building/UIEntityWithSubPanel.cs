using Kelmora.Bases;

namespace Kelmora.Menus;

/// <summary>The panel of a building that has a page of its own.</summary>
public class UIEntityWithSubPanel : UIBuildingPanel
{
    /// <summary>Makes room for the page.</summary>
    public bool HideSelfWhenOpenSubPanel = true;

    public override void InitialiseAndShow(Component? component)
    {
        if (component is IEntityWithSubPanel building)
            DynamicText.SetDynamic("ShowCue", building.GetOpenCue());
        base.InitialiseAndShow(component);
    }

    public virtual void ToggleSubPanel()
    {
        if (Component is not IEntityWithSubPanel building)
            return;
        building.ToggleSubPanel();
        if (HideSelfWhenOpenSubPanel)
            NavigateAway();
    }
}
