using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>A panel that lists what can be built, and is told which item was chosen.</summary>
public interface IBuildPanelItemSelector
{
    UIPlay? PlayUI { get; }

    void SelectItem(UIBuildPanelItem? item);

    /// <summary>Whether an item is listed.</summary>
    bool ItemSelector(object item);
}
