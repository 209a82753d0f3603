using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>One of the two tabs of a <see cref="UIBuildPanel"/>: the list, or the details of the chosen building.</summary>
public abstract class UIBuildPanelTab : UIPlayTab;
