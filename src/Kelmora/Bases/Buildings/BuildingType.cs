using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A kind of building.</summary>
[StandIn]
public class BuildingType : EntityType
{
    public string[] Keywords = [];
    public ResourceSet Cost;
    public ResourceSet SupplyCost;
}
