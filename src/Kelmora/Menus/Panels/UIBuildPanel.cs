using Kelmora.Bases;

namespace Kelmora.Menus;

/// <summary>What can be built.</summary>
[StandIn]
public class UIBuildPanel : UICommandPanel
{
    /// <summary>Where it will stand; none on free ground.</summary>
    [NotAuthored] public ESlotBuilding? Slot;

    /// <summary>The list that it shows.</summary>
    public virtual object? SelectedFilter => null;

    public virtual void BeginBuild(IReadOnlyList<EBuilding> buildings) { }
}
