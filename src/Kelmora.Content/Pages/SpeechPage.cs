using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>Shows what is said: the speaker, the text and the answers.</summary>
internal static class SpeechPage
{
    public static readonly Page<UIDialogueKv> Page = new("UIDialogue", Build);

    private const float Width = 1200;
    private const float Height = 176;
    private const float PortraitSize = 152;
    private const float TextLeft = PortraitSize + 36;

    // The bar at the bottom and the row with the kit above it can be pressed at any time, even while a line comes or
    // goes.
    private const float Foot = Style.Margin + 2 * (Style.TouchHeight + Style.GroupGap) + Style.Gap;

    private static UIDialogueKv Build(SceneObject parent)
    {
        var page = parent.AddRect(Page.Name).Fill();
        page.Active = false;
        page.Add<SelectionKeeper>();
        // One button covers the whole page, because a player who reads quickly may press on the text of one line and
        // beside that of the next.
        var tap = page.Add<Button>();
        tap.Colors = Style.Unmoved;
        var dialogue = (UIDialogueKv)page.Add(new UIDialogueKv { DialogueMusicDampen = 0.45f });
        var dim = BuildDim(page);
        tap.ForMany().Clicked += dim.GoOn;
        dialogue.DefaultTemplate = BuildTemplate<UIDialogueTemplate>(page, dim, out var sign);
        sign.AddIcon(Icons.Squad, Style.Quiet).At(Corner.C, 0, 0, 120, 120);
        dialogue.DefaultNPCTemplate = BuildTemplate<UIDialogueWithAvatar>(page, dim, out var frame);
        dialogue.DefaultNPCTemplate.AvatarUI = BuildFace(frame);
        dialogue.Templates.AddRange([dialogue.DefaultTemplate, dialogue.DefaultNPCTemplate]);
        // The prompts are in the corner of the box. Beside a button, they would look like its name.
        var corner = page.AddRect("Prompts").At(Corner.B, 0, Foot, Width, Height);
        dialogue.BoxArea = corner.Rect();
        dim.Text = BuildPrompt(corner, "Click to go on");
        dim.SkipText = BuildPrompt(corner, "Click to hurry");
        return dialogue;
    }

    /// <summary>
    /// Darkens the land towards the bottom of the screen. A press anywhere goes on, unless it is meant for something
    /// else.
    /// </summary>
    private static UIDialogueDim BuildDim(SceneObject page)
    {
        var shade = page.AddRect<UIDialogueShade>("Dim").Fill();
        shade.Color = Color.Black.WithAlpha(0.12f);
        var below = shade.SceneObject.AddRect<UIGradient>("Below").AlongBottom(480);
        below.Gradient = new ColorGradient(Color.Black.WithAlpha(0.3f), Color.Black.WithAlpha(0));
        below.IsHitTarget = false;
        var dim = shade.SceneObject.Add(new UIDialogueDim { Group = shade.SceneObject.Add<CanvasGroup>() });
        dim.Group!.Alpha = 0;
        shade.Dim = dim;
        return dim;
    }

    private static Text BuildPrompt(SceneObject corner, string text)
    {
        var prompt = corner.AddText(text, Style.Small, Style.Quiet, new(1, 0.5f)).At(Corner.BR, 24, 18, 220, 32);
        prompt.IsHitTarget = false;
        return prompt;
    }

    private static UIDialogueAvatar BuildFace(SceneObject frame)
    {
        var face = frame.AddRect<RawImage>("Face").Fill(4, 4, 4, 4);
        face.IsHitTarget = false;
        return frame.Add(new UIDialogueAvatar { Target = face, PreviewRenderer = PortraitRig.Make() });
    }

    private static T BuildTemplate<T>(SceneObject page, UIDialogueDim dim, out SceneObject portrait) where T : UIDialogueTemplate, new()
    {
        var slide = page.AddSliding("Speech", Corner.B, 0, Width, Height + Foot - Style.Margin, out var panel);
        slide.Active = false;
        var template = slide.Add(new T
        {
            DimPanel = dim, Group = slide.Add<CanvasGroup>(), Sound_Animate = Style.FindSound("typing"),
            Busy = new BusyReference { Name = "Conversation", Importance = Busy.Id_Conversation },
            Anim_Text = new(UIDialogueTemplate.AnimationOptions.Types.Typewriter, Delay: 0.2f, WaitForComplete: true),
            Anim_Buttons = new(UIDialogueTemplate.AnimationOptions.Types.Size, Delay: 0.2f),
        });
        var box = panel.Fill(bottom: Foot).SceneObject;

        portrait = box.AddPanel("Portrait", Style.Deep).At(Corner.TL, 12, 12, PortraitSize, PortraitSize).SceneObject;
        var title = box.AddName("{{Title}}", Style.Normal, Style.Lamp).At(Corner.TL, TextLeft, 12, Width - TextLeft - 24, 42);
        var text = box.AddText("{{Text}}", anchor: new(0, 1)).At(Corner.TL, TextLeft, 56, Width - TextLeft - 24, 108);
        text.SmallestSize = Style.Small;
        template.DynamicText = new(title, text);

        // The answers lie above the box, where they cover neither texts nor buttons, however many there are.
        var answers = box.AddRect<GridLayout>("Answers").At(Corner.TL, TextLeft, -Style.TouchHeight - Style.Gap, 912, Style.TouchHeight);
        answers.CellSize = new(448, Style.TouchHeight);
        answers.Spacing = new(16, Style.Gap);
        answers.Columns = 2;
        answers.Alignment = new(0, 1);
        var answer = answers.SceneObject.AddButton("{{Text}}", null, out var label);
        template.OptionTemplate = answer.SceneObject.Add(new UIDialogueOption { DynamicText = new(label) });
        answer.Clicked += template.OptionTemplate.Select;

        var layouts = template.Layouts = slide.Add<UILayoutCapture>();
        var group = answers.SceneObject.Add<CanvasGroup>();
        layouts.Items = [new(answers.RectTransform, group, UILayoutCapture.ControlMask.Alpha | UILayoutCapture.ControlMask.Enabled)];
        layouts.Add("Options");
        group.Alpha = 0;
        layouts.Add("OptionsWaiting");
        answers.SceneObject.Active = false;
        layouts.Add("Standard");
        return template;
    }
}
