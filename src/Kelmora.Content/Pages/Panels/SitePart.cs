using Kelmora.Bases;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>Shows the price of a building until it is begun, and then the progress of the construction.</summary>
internal sealed class SitePart : Component
{
    public UIBuildingConstruction? Site;
    public SceneObject? Offer;
    public SceneObject[] Work = [];

    protected override void OnFrame()
    {
        var isBuilding = Site?.Component is IEntityConstructable;
        Offer!.Active = !isBuilding;
        foreach (var part in Work)
            part.Active = isBuilding;
    }
}
