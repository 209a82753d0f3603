using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>Lists what can be built, and hears which entry was chosen.</summary>
public interface IBuildPanelItemSelector
{
    UIPlay? PlayUI { get; }

    void SelectItem(UIBuildPanelItem? item);

    /// <summary>Whether an entry is listed.</summary>
    bool ItemSelector(object item);
}
