namespace Kelmora.Hud;

/// <summary>Lies over the land while a story is shown on it.</summary>
public sealed class UICinematicPanel : UIPlayComponent;
