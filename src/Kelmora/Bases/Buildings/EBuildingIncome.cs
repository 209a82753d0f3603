using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>Pays while it has power.</summary>
[StandIn]
public partial class EBuildingIncome : EBuilding, IEntityIncome
{
    public BuildingHelperLevelable<LevelState> Levelable = new();

    /// <summary>A payment, and the seconds from one to the next.</summary>
    public record struct LevelState(float Interval, ResourceSet Income);

    public virtual ResourceSet GetIncomePerMinute() => ResourceSet.None;
}
