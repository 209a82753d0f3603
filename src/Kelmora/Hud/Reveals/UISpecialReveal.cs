using Kelmora.Engine.Animation;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>A band at the top of the screen that celebrates something, and goes by itself. The land stays in sight.</summary>
public sealed class UISpecialReveal : UIPageAnimated
{
    private const float Duration = 5;

    /// <summary>Shows "Title" and "Text".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;

    /// <summary>Has a trigger "Begin".</summary>
    public Animator? Animator;

    public AudioClipBundle? BeginSound;

    public void Begin(string title, string text, Sprite? icon)
    {
        DynamicText.SetDynamic("Title", title);
        DynamicText.SetDynamic("Text", text);
        Icon?.Sprite = icon;
        // While it is still there, the next one has its own time.
        if (IsActive)
            Activate();
        else
            NavigateToSelf();
        if (Animator is { IsLive: true })
            Animator.SetTrigger("Begin");
        DynamicText.Push();
        BeginSound.PlayOrNull();
    }

    /// <summary>It is in nobody's way: going back is for what lies below.</summary>
    public override bool SendBack() => false;

    protected override void OnFrame()
    {
        if (IsActive && TimeSinceActivation > Duration)
            NavigateAway();
    }
}
