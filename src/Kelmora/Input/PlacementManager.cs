using Kelmora.Bases;

namespace Kelmora.Input;

/// <summary>Places new buildings.</summary>
[StandIn]
public class PlacementManager : Component
{
    public virtual void RegisterBuildArea(BaseBuildArea area, bool enable) { }
    public virtual void BeginPlacementDirect(EBuilding building) { }
    public virtual BuildResult PerformPlacement() => BuildResult.Invalid;
}
