using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// One look of a line: a box with a title, a text that appears letter by letter, and answers. The <see cref="UIDialogue"/>
/// above gives it a line and moves it on. Taps on it lead to <see cref="Dismiss"/> or <see cref="DismissIfNoOptions"/>.
/// </summary>
public partial class UIDialogueTemplate : Component
{
    private const int TalkSound = 1;

    private static readonly RunValue<List<UIDialogueTemplate>> ActiveTemplates = new(static () => []);

    public DlgAnimations DlgAnimation;
    public AnimationOptions Anim_Title = new();
    public AnimationOptions Anim_Text = new();
    public AnimationOptions Anim_Buttons = new();

    /// <summary>How far the answers have made their room, by the time since they may come.</summary>
    public Curve OptionsLayoutCurve = Curve.Ease(0, 0, 0.5f, 1);

    /// <summary>Shows "Title" and "Text".</summary>
    public DynamicText DynamicText = new();

    /// <summary>Copied for each answer.</summary>
    public UIDialogueOption? OptionTemplate;

    /// <summary>Holds "Standard", "OptionsWaiting" and "Options".</summary>
    public UILayoutCapture? Layouts;

    public UIDialogueDim? DimPanel;

    /// <summary>Lets presses through once he has done, and while a remark comes.</summary>
    public CanvasGroup? Group;

    public AudioClipBundle? Sound_Show;
    public AudioClipBundle? Sound_Talk;
    public AudioClipBundle? Sound_Animate;
    public AudioClipBundle? Sound_Hide;

    /// <summary>Seconds into the line.</summary>
    public float Sound_TalkDelay = 0.2f;

    public BusyReference? Busy;

    /// <summary>A copy for one speaker, gone with his last line.</summary>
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

    /// <summary>How the box comes and goes.</summary>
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

    /// <summary>The line that it shows.</summary>
    public UIDialogue.Instance? Instance { get; private set; }

    /// <summary>When it took the line.</summary>
    public double InstanceTime { get; private set; }

    /// <summary>When its box came. It stays while the same speaker goes on.</summary>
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
        // It slid away by moving its pivot. It has to be back in its place before it is arranged.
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

    /// <summary>Hurries the line; closes it when it is all there.</summary>
    public void Dismiss() => Instance?.EndDialogue(force: false);

    /// <summary>Any text can be hurried, but a question stays until it is answered.</summary>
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

    /// <summary>Takes it out of use, as often as it is let in again.</summary>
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
