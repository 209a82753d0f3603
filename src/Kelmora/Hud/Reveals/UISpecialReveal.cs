using Kelmora.Engine.Animation;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>
/// A band at the top of the screen that celebrates a success, or announces a loss, and closes by itself. While a page covers the
/// land, the band waits.
/// </summary>
public sealed class UISpecialReveal : UIPageAnimated
{
    private const float Duration = 5;

    /// <summary>The texts "Title", "Text" and "Note".</summary>
    public DynamicText DynamicText = new();

    /// <summary>The text below, which is hidden when it is empty.</summary>
    public Text? Note;

    /// <summary>The graphics whose colour shows success or loss.</summary>
    public Graphic[] Accents = [];

    public Color HappyColor = Color.White;
    public Color SadColor = Color.White;

    public Image? Icon;
    public SceneObject? Band;

    /// <summary>The animator of the band, with a trigger "Begin".</summary>
    public Animator? Animator;

    public AudioClipBundle? BeginSound;

    private GUIRoot? _root;
    private float _secondsLeft;

    public void Begin(string title, string text, Sprite? icon)
    {
        Show(title, text, "", icon, HappyColor);
        BeginSound.PlayOrNull();
    }

    /// <summary>Announces a loss. It has no sound of its own, because the loss itself was heard.</summary>
    /// <param name="note">What the loss means, and what the player can do.</param>
    public void BeginLoss(string title, string text, string note, Sprite? icon) => Show(title, text, note, icon, SadColor);

    /// <summary>Escape doesn't close the band, but goes to the page below.</summary>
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
        // When the band is still open, the time of the new text starts now.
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
