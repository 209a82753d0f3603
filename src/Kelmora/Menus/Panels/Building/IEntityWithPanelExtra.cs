namespace Kelmora.Menus;

/// <summary>Chooses itself which extras its panel has.</summary>
public interface IEntityWithPanelExtra
{
    bool GetAppliesTo(UIBPanelExtra extra);
}
