namespace Kelmora.Bases;

/// <summary>An entity that changes how it looks while it is being built.</summary>
public interface ICustomizeConstruction
{
    void ModifyConstruction(ref ConstructionVisuals visuals);
}
