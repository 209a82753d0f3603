using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// A box that shows a line: a title, a text that appears letter by letter, and answers. The <see cref="UIDialogue"/>
/// above gives it the line and updates it. Taps on it call <see cref="Dismiss"/> or <see cref="DismissIfNoOptions"/>.
/// </summary>
public partial class UIDialogueTemplate : Component
{
    private const int TalkSound = 1;

    private static readonly RunValue<List<UIDialogueTemplate>> ActiveTemplates = new(static () => []);

    public DlgAnimations DlgAnimation;
    public AnimationOptions Anim_Title = new();
    public AnimationOptions Anim_Text = new();
    public AnimationOptions Anim_Buttons = new();

    /// <summary>How much room the box has made for the answers, 0 to 1, by the seconds since it began to.</summary>
    public Curve OptionsLayoutCurve = Curve.Ease(0, 0, 0.5f, 1);

    /// <summary>The texts with the placeholders "Title" and "Text".</summary>
    public DynamicText DynamicText = new();

    /// <summary>The template that is copied for each answer.</summary>
    public UIDialogueOption? OptionTemplate;

    /// <summary>The layouts "Standard", "OptionsWaiting" and "Options".</summary>
    public UILayoutCapture? Layouts;

    public UIDialogueDim? DimPanel;

    /// <summary>Lets presses through when the line has ended, and while a remark enters.</summary>
    public CanvasGroup? Group;

    public AudioClipBundle? Sound_Show;
    public AudioClipBundle? Sound_Talk;
    public AudioClipBundle? Sound_Animate;
    public AudioClipBundle? Sound_Hide;

    /// <summary>The seconds between the start of the line and <see cref="Sound_Talk"/>.</summary>
    public float Sound_TalkDelay = 0.2f;

    public BusyReference? Busy;

    /// <summary>
    /// True for a copy that was made for one speaker, and is destroyed after the speaker's last line.
    /// </summary>
    [NotAuthored] public bool IsTemporary;

    private readonly List<UIDialogueOption> _options = [];
    private AudioManager.PlayInstance _animateSound;
    private int _hasPlayedSoundsMask;
    private Vector2 _originalPivot;
    private TimedEvent _newWord;
    private TimedEvent _newChar;
    private Busy _busy;
    private int _disabledCount;
    private TextAnimCache? _titleCache;
    private TextAnimCache? _textCache;

    /// <summary>How the box enters and leaves.</summary>
    public enum DlgAnimations
    {
        SlideBottom = 0,
        ScaleIn = 1,
        ScaleBubbleIn = 2,
        SlideTop = 3,
        SlideLeft = 4,
        SlideRight = 5,
    }

    public static bool HasActiveTemplates => ActiveTemplates.Value.Count > 0;

    public UIDialogue? Dialogue { get; private set; }

    /// <summary>The line that is shown, or null.</summary>
    public UIDialogue.Instance? Instance { get; private set; }

    /// <summary>The time when the line was first shown.</summary>
    public double InstanceTime { get; private set; }

    /// <summary>
    /// The time when the box appeared. It stays the same while one line of a speaker follows another.
    /// </summary>
    internal double ShownSince { get; set; }

    public bool IsDisabled => _disabledCount > 0;

    private protected RectTransform Box => (RectTransform)Transform;

    public virtual void Initialise(UIDialogue.Instance instance)
    {
        SceneObject.Active = true;
        ActiveTemplates.Value.Add(this);
        Instance = instance;
        InstanceTime = UIDialogue.CurrentTime;
        _hasPlayedSoundsMask = 0;
        var parameters = instance.Parameters;
        DynamicText.SetDynamic("Title", parameters.Title);
        DynamicText.SetDynamic("Text", parameters.Text);
        DynamicText.Push();
        _titleCache = MakeCache("Title", Anim_Title);
        _textCache = MakeCache("Text", Anim_Text);
        if (OptionTemplate is not null)
            UIListItems.RefreshList(_options, parameters.Options, OptionTemplate);
        // The box left by moving its pivot, which has to be in place again for the layout.
        Box.Pivot = _originalPivot;
        if (Layouts is not null)
            Layouts.Apply(instance.HasOptions ? "OptionsWaiting" : "Standard", 1);
        Sound_Show.PlayOrNull();
        if (Busy is not null && !_busy.IsValid)
            _busy = Busy.CreateBusy();
        instance.NotifyActivated(this);
    }

    public virtual void Uninitialise()
    {
        _busy.Dispose();
        if (Instance is null)
            return;
        _animateSound.Stop();
        if (Instance.Voice.IsValid)
            Instance.Voice.Stop();
        Sound_Hide.PlayOrNull();
        ActiveTemplates.Value.Remove(this);
        SceneObject.Active = false;
        Instance = null;
    }

    /// <summary>Speeds up a line that is typed at normal speed, and closes any other.</summary>
    public void Dismiss() => Instance?.EndDialogue(force: false);

    /// <summary>Speeds up the line, or closes it if it has no answers to choose from.</summary>
    public void GoOn()
    {
        if (Instance?.State.Value == UIDialogue.Instance.States.Showing)
            Dismiss();
        else
            DismissIfNoOptions();
    }

    public void DismissIfNoOptions()
    {
        if (Instance is { HasOptions: false })
            Dismiss();
    }

    public void NotifySelection(UIDialogueOption option)
    {
        if (Instance is null)
            return;
        Instance.Selection = _options.IndexOf(option);
        Instance.EndDialogue(force: true);
    }

    /// <summary>
    /// Disables the template, or ends that. It can be used again when each call with true was followed by one with
    /// false.
    /// </summary>
    public void BeginDisable(bool disable) => _disabledCount += disable ? 1 : -1;

    protected override void OnCreate()
    {
        Dialogue = GetAbove<UIDialogue>();
        _originalPivot = Box.Pivot;
    }

    protected override void OnDestroy()
    {
        _busy.Dispose();
        ActiveTemplates.Value.Remove(this);
    }

    private TextAnimCache? MakeCache(string placeholder, in AnimationOptions animation)
    {
        if (animation.Type == AnimationOptions.Types.None || DynamicText.GetDynamic(placeholder).GetTextItems() is not { Count: > 0 } texts)
            return null;
        return new TextAnimCache(texts[0], animation);
    }
}
