using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>A line with the speaker's face. Everybody who speaks gets a copy of his own, and keeps it.</summary>
public sealed class UIDialogueWithAvatar : UIDialogueTemplate
{
    public UIDialogueAvatar? AvatarUI;

    private List<UIDialogueWithAvatar>? _instances;

    /// <summary>Whose copy it is.</summary>
    public EUnit? NPC { get; private set; }

    /// <summary>The one that belongs to him.</summary>
    public UIDialogueWithAvatar? Require(EUnit? speaker)
    {
        if (speaker is null)
            return null;
        if (ReferenceEquals(NPC, speaker))
            return this;
        foreach (var own in _instances ??= [])
            if (ReferenceEquals(own.NPC, speaker))
                return own;
        var copy = this.Instantiate(Transform.Parent, enable: false);
        copy.NPC = speaker;
        copy.AvatarUI?.Entity = speaker;
        copy.SceneObject.Name = speaker.Name;
        _instances.Add(copy);
        return copy;
    }
}
