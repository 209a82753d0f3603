using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>Speech with faces.</summary>
[StandIn]
public class UIDialogueKv : UIDialogue;
