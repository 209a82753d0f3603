namespace Kelmora.Menus;

/// <summary>A part of the building panel that only some buildings have.</summary>
public abstract class UIBPanelExtra : Component
{
    /// <summary>The keyword of the buildings that have this part.</summary>
    public string Keyword = "";

    [NotAuthored] public UIBuildingPanel? Panel;

    public virtual void Initialise(UIBuildingPanel panel) => Panel = panel;
}
