using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>Darkens the screen behind what is said, and tells how to go on.</summary>
public sealed class UIDialogueDim : Component
{
    private const float FadeInRate = 1;
    private const float FadeOutRate = 4;

    // A second click on "Click to go on" is not meant for what lay behind the words.
    private const float PressGrace = 0.5f;

    private const float ByItself = 0.1f;

    private const float NoticeTime = 0.4f;

    // Nobody expects a remark.
    private const float RemarkNoticeTime = 0.8f;

    // So long after a press on what was said, the next line is expected.
    private const float Pause = 2;

    /// <summary>Comes when everything is said and nothing was asked.</summary>
    public Graphic? Text;

    /// <summary>Comes while the text is typed.</summary>
    public Graphic? SkipText;

    public CanvasGroup? Group;

    /// <summary>Where people speak.</summary>
    public RectTransform? Place;

    private Color textColour;
    private Color skipColour;
    private float textAlpha;
    private float skipAlpha;
    private double lastPress = double.MinValue;
    private double lastHeard = double.MinValue;
    private double start = double.MinValue;

    public UIDialogueTemplate? ActiveTemplate { get; private set; }

    /// <summary>Whoever just pressed on what is said may press again.</summary>
    public bool WasPressed => UIDialogue.CurrentTime - lastPress < PressGrace;

    /// <summary>Nobody can have seen it yet: a press is meant for what was there before.</summary>
    public bool IsNew => UIDialogue.CurrentTime - start < (ActiveTemplate?.Instance?.Parameters.IsRemark == true ? RemarkNoticeTime : NoticeTime);

    /// <summary>Presses are for what is said, or was until just now.</summary>
    public bool TakesPresses => ActiveTemplate is not null || WasPressed;

    public bool IsWhereTheySpeak(Vector2 screen) => Place is not null && GetAbove<Canvas>()?.ScreenRect(Place).Contains(screen) == true;

    /// <summary>A press on what is said, or anywhere beside it, goes on.</summary>
    public void Press()
    {
        NotifyPress();
        // Quick readers press on the words of one line and on the ground before the next; what lies behind is kept from them here.
        PointerSystem.Current?.ForgetPress();
        GoOn();
    }

    /// <summary>The player has done with the line, or is in a hurry.</summary>
    public void GoOn()
    {
        lastHeard = UIDialogue.CurrentTime;
        ActiveTemplate?.GoOn();
    }

    public void NotifyPress() => lastPress = lastHeard = UIDialogue.CurrentTime;

    /// <summary>Never gets lighter from one line to the next.</summary>
    public void SetActiveTemplate(UIDialogueTemplate? template, float activation)
    {
        if (template is not null)
        {
            if (ActiveTemplate is null && UIDialogue.CurrentTime - lastHeard > Pause)
                start = UIDialogue.CurrentTime;
        }
        else if (ActiveTemplate is { Instance.IsActive: false } && UIDialogue.CurrentTime - lastHeard > ByItself)
            UILateGuard.Keep(Place);
        ActiveTemplate = template;
        if (Group is null)
            return;
        Group.BlocksHits = TakesPresses;
        Group.Alpha = template is not null ? MathF.Max(activation, Group.Alpha) : activation;
    }

    protected override void OnCreate()
    {
        // The first line may have to wait behind a panel, whose buttons stay the player's.
        Group?.BlocksHits = false;
        textColour = Text?.Color ?? default;
        skipColour = SkipText?.Color ?? default;
        Text?.SetColorGO(default);
        SkipText?.SetColorGO(default);
    }

    protected override void OnAfterFrame()
    {
        var line = ActiveTemplate?.Instance;
        var state = line?.State.Value;
        Fade(Text, textColour, ref textAlpha, state == UIDialogue.Instance.States.Shown && line!.TimeSinceState > 1 && !line.HasOptions);
        Fade(SkipText, skipColour, ref skipAlpha, state == UIDialogue.Instance.States.FFShowing
            || state == UIDialogue.Instance.States.Showing && line!.TimeSinceState > 0.2f);
    }

    private static void Fade(Graphic? prompt, Color colour, ref float alpha, bool isWanted)
    {
        if (!prompt.IsAlive())
            return;
        alpha = Scalar.MoveTowards(alpha, isWanted ? colour.A : 0, Clock.UnscaledFrameTime * (isWanted ? FadeInRate : FadeOutRate));
        prompt.SetColorGO(colour.SetA(alpha));
    }
}
