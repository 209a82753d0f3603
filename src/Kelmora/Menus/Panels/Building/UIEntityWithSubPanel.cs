using Kelmora.Bases;

namespace Kelmora.Menus;

/// <summary>The panel of a building that opens a page of its own.</summary>
public class UIEntityWithSubPanel : UIBuildingPanel
{
    /// <summary>True to close the panel when the page opens.</summary>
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
