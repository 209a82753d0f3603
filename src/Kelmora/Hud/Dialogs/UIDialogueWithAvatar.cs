using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>A line of dialogue with the speaker's face. Each speaker has a copy of his own.</summary>
public sealed class UIDialogueWithAvatar : UIDialogueTemplate
{
    public UIDialogueAvatar? AvatarUI;

    private List<UIDialogueWithAvatar>? _instances;

    /// <summary>The speaker that this copy belongs to.</summary>
    public EUnit? NPC { get; private set; }

    /// <summary>Returns the copy for a speaker, and creates it when there is none; null without a speaker.</summary>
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
