namespace Kelmora.Bases;

/// <summary>Chooses how it looks while it is being built.</summary>
public interface ICustomizeConstruction
{
    void ModifyConstruction(ref ConstructionVisuals visuals);
}
