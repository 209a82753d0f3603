using Kelmora.Bases;

namespace Kelmora.Units;

/// <summary>Can be fetched and healed by a tea tent.</summary>
public interface IEntityRescuable
{
    void RegisterRescueSource(EBuildingMedCentre? source);
}
