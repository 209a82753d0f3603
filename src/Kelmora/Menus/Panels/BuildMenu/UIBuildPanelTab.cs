using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>One of the two faces of a <see cref="UIBuildPanel"/>: the list, or the one that was chosen.</summary>
public abstract class UIBuildPanelTab : UIPlayTab;
