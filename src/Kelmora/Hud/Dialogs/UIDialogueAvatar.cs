using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>The face of whoever speaks, alive. It is drawn only while the line is there.</summary>
public sealed class UIDialogueAvatar : Component
{
    public RawImage? Target;

    /// <summary>Copied for each face.</summary>
    public PreviewRenderer? PreviewRenderer;

    /// <summary>In place of the character's own voice.</summary>
    public AudioClipBundle? GruntSound;

    public EUnit? Entity;

    private PreviewRenderer? own;
    private UIDialogue.Instance? talked;

    public UIDialogueTemplate? DialogueTemplate { get; private set; }

    protected override void OnCreate()
    {
        DialogueTemplate = GetAbove<UIDialogueTemplate>();
        if (PreviewRenderer is null || Entity is null)
            return;
        own = PreviewRenderer.Instantiate(PreviewRenderer.Transform.Parent, enable: false);
        own.Begin(Entity);
        Target?.Picture = own.PreviewTexture;
    }

    protected override void OnEnable() => own?.RegisterRequired(true);
    protected override void OnDisable() => own?.RegisterRequired(false);

    protected override void OnDestroy()
    {
        if (own.IsAlive())
            own.SceneObject.Destroy();
    }

    /// <summary>Once in each line, as its text begins.</summary>
    protected override void OnFrame()
    {
        if (DialogueTemplate is not { Instance: { } line } template || ReferenceEquals(line, talked)
            || UIDialogue.CurrentTime - line.StartTime <= template.Anim_Text.Delay)
            return;
        talked = line;
        own?.RequestAnimation(Chance.Float() < 0.25f ? "Talk1" : Chance.Float() < 0.33f ? "Talk2" : Chance.Float() < 0.5f ? "Talk3" : "Talk4");
        (GruntSound ?? Entity?.TalkSound).PlayOrNull();
    }
}
