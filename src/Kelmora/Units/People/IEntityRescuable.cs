using Kelmora.Bases;

namespace Kelmora.Units;

/// <summary>An entity that a tea tent can fetch and heal.</summary>
public interface IEntityRescuable
{
    void RegisterRescueSource(EBuildingMedCentre? source);
}
