using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>Speech with faces.</summary>
[StandIn]
public class UIDialogueKv : UIDialogue
{
    /// <summary>For people without a template of their own.</summary>
    public UIDialogueWithAvatar? DefaultNPCTemplate;
}
