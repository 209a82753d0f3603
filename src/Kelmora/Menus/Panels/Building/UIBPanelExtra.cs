namespace Kelmora.Menus;

/// <summary>A part of the building panel that is there for some buildings only.</summary>
public abstract class UIBPanelExtra : Component
{
    /// <summary>Buildings with it have the part.</summary>
    public string Keyword = "";

    [NotAuthored] public UIBuildingPanel? Panel;

    public virtual void Initialise(UIBuildingPanel panel) => Panel = panel;
}
