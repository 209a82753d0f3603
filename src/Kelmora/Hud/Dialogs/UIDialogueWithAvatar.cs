using Kelmora.Gui;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>A line with the speaker's face.</summary>
[StandIn]
public class UIDialogueWithAvatar : UIDialogueTemplate
{
    /// <summary>The one that belongs to him.</summary>
    public virtual UIDialogueWithAvatar? Require(ENPCBase? speaker) => this;
}
