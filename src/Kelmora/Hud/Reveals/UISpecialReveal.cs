using Kelmora.Engine.Animation;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>
/// A band at the top of the screen that celebrates something, or says that it was lost, and goes by itself. The land stays in sight:
/// while a page covers that, the band waits.
/// </summary>
public sealed class UISpecialReveal : UIPageAnimated
{
    private const float Duration = 5;

    /// <summary>Shows "Title", "Text" and "Note".</summary>
    public DynamicText DynamicText = new();

    /// <summary>There for as long as there is something to add.</summary>
    public Text? Note;

    /// <summary>What is coloured by how it ended.</summary>
    public Graphic[] Accents = [];

    public Color HappyColor = Color.White;
    public Color SadColor = Color.White;

    public Image? Icon;
    public SceneObject? Band;

    /// <summary>Has a trigger "Begin".</summary>
    public Animator? Animator;

    public AudioClipBundle? BeginSound;

    private GUIRoot? _root;
    private float _secondsLeft;

    public void Begin(string title, string text, Sprite? icon)
    {
        Show(title, text, "", icon, HappyColor);
        BeginSound.PlayOrNull();
    }

    /// <summary>Who lost heard it.</summary>
    /// <param name="note">What that means, and what can be done.</param>
    public void BeginLoss(string title, string text, string note, Sprite? icon) => Show(title, text, note, icon, SadColor);

    /// <summary>It is in nobody's way: going back is for what lies below.</summary>
    public override bool SendBack() => false;

    protected override void OnFrame()
    {
        if (!IsActive)
            return;
        var isSeen = (_root ??= GetAbove<GUIRoot>()) is not { IsLandCovered: true };
        if (isSeen && Band is { Active: false })
            Unroll();
        else if (!isSeen)
            Band?.Active = false;
        else if ((_secondsLeft -= ClockDT) <= 0)
            NavigateAway();
    }

    private void Show(string title, string text, string note, Sprite? icon, Color accent)
    {
        foreach (var graphic in Accents)
            graphic.Color = accent;
        Note?.SceneObject.Active = note.Length > 0;
        DynamicText.SetDynamic("Note", note);
        DynamicText.SetDynamic("Title", title);
        DynamicText.SetDynamic("Text", text);
        Icon?.Sprite = icon;
        // While it is still there, the next one has its own time.
        if (IsActive)
            Activate();
        else
            NavigateToSelf();
        _secondsLeft = Duration;
        Unroll();
        DynamicText.Push();
    }

    private void Unroll()
    {
        Band?.Active = true;
        if (Animator is { IsLive: true })
            Animator.SetTrigger("Begin");
    }
}
