using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>The animated face of a speaker. It is drawn only while his line is shown.</summary>
public sealed class UIDialogueAvatar : Component
{
    public RawImage? Target;

    /// <summary>The template of the renderer, which is copied for each face.</summary>
    public PreviewRenderer? PreviewRenderer;

    /// <summary>The sound that replaces the character's own voice.</summary>
    public AudioClipBundle? GruntSound;

    public EUnit? Entity;

    private PreviewRenderer? _own;
    private UIDialogue.Instance? _talked;

    public UIDialogueTemplate? DialogueTemplate { get; private set; }

    protected override void OnCreate()
    {
        DialogueTemplate = GetAbove<UIDialogueTemplate>();
        if (PreviewRenderer is null || Entity is null)
            return;
        _own = PreviewRenderer.Instantiate(PreviewRenderer.Transform.Parent, enable: false);
        _own.Begin(Entity);
        Target?.Picture = _own.PreviewTexture;
    }

    protected override void OnEnable() => _own?.RegisterRequired(true);
    protected override void OnDisable() => _own?.RegisterRequired(false);

    protected override void OnDestroy()
    {
        if (_own.IsAlive())
            _own.SceneObject.Destroy();
    }

    /// <summary>Plays a sound and a gesture once in each line, as its text begins.</summary>
    protected override void OnFrame()
    {
        if (DialogueTemplate is not { Instance: { } line } template || ReferenceEquals(line, _talked)
            || UIDialogue.CurrentTime - line.StartTime <= template.Anim_Text.Delay)
            return;
        _talked = line;
        _own?.RequestAnimation(Chance.Float() < 0.25f ? "Talk1" : Chance.Float() < 0.33f ? "Talk2" : Chance.Float() < 0.5f ? "Talk3" : "Talk4");
        (GruntSound ?? Entity?.TalkSound).PlayOrNull();
    }
}
