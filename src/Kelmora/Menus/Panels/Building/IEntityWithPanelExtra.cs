namespace Kelmora.Menus;

/// <summary>An entity that chooses which extra parts its panel has.</summary>
public interface IEntityWithPanelExtra
{
    bool GetAppliesTo(UIBPanelExtra extra);
}
