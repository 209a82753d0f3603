namespace Kelmora.Hud;

/// <summary>The panel that is shown while a cinematic runs.</summary>
public sealed class UICinematicPanel : UIPlayComponent;
