namespace Kelmora.Engine.Interface;

/// <summary>
/// Something the player operates: it can be switched off, by itself or by a group above, and shows its state. It answers
/// the pointer at once and fades back.
/// </summary>
public abstract class Control : Component, IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler
{
    private const float FadeSeconds = 0.12f;

    /// <summary>Takes the colours of the states; the object's own graphic until it is set.</summary>
    public Graphic? Target;

    /// <summary>Graphics that look disabled with the control and keep their colour otherwise.</summary>
    public readonly List<Graphic> Labels = [];

    /// <summary>Whoever clicks quickly wants as many. Of any other control a double click is one press, and so are two fingers.</summary>
    public bool IsForMany;

    private int _seenChanges = -1;
    private bool _isAllowed = true;
    private Color _from;
    private float _fade = 1;

    /// <summary>Somebody presses it although it is switched off.</summary>
    [field: Authored]
    public event Action? Refused;

    /// <summary>The control's own switch.</summary>
    [Authored]
    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (SceneObject is { IsLive: true })
                Refresh();
        }
    } = true;

    [Authored]
    public ControlColors Colors { get; set; } = ControlColors.Default;

    /// <summary>Whether it answers: its own switch and all groups above.</summary>
    public bool IsInteractable => Interactable && CanvasGroup.IsInteractableAt(Transform);

    public bool IsHovered { get; private set; }
    public bool IsPressed { get; private set; }
    public ControlState State { get; private set; }

    public RectTransform RectTransform => (RectTransform)Transform;

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        IsPressed = pointer.OperatesControls;
        Refresh();
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        IsPressed = false;
        Refresh();
    }

    public virtual void OnPointerEnter(PointerEvent pointer)
    {
        IsHovered = true;
        Refresh();
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        IsHovered = false;
        Refresh();
    }

    protected override void OnEnable()
    {
        // Switched off and on between two frames, it never hears that the pointer came.
        IsHovered = PointerSystem.Current?.IsOver(SceneObject) == true;
        _isAllowed = IsInteractable;
        State = FindState();
        _fade = 1;
        Show(State, Colors.Of(State));
    }

    protected override void OnDisable()
    {
        IsHovered = IsPressed = false;
    }

    protected override void OnFrame()
    {
        if (_seenChanges != PageChanges.Count)
        {
            _seenChanges = PageChanges.Count;
            Refresh();
        }
        if (_fade >= 1)
            return;
        _fade = MathF.Min(_fade + Clock.UnscaledFrameTime / FadeSeconds, 1);
        Show(State, Color.Lerp(_from, Colors.Of(State), _fade));
    }

    /// <summary>For a press: tells whoever can say why nothing comes of it.</summary>
    protected void RefuseIfOff()
    {
        if (!Interactable)
            Refused?.Invoke();
    }

    /// <summary>The control changed from one state to another.</summary>
    protected virtual void OnStateChanged(ControlState state) { }

    private void Refresh()
    {
        _isAllowed = IsInteractable;
        var state = FindState();
        if (state == State)
        {
            // Parts may have been given to it since.
            if (_fade >= 1)
                Show(State, Colors.Of(State));
            return;
        }
        var isAnswer = state is ControlState.Pressed or ControlState.Disabled || state == ControlState.Hovered && State == ControlState.Normal;
        _from = Colors.Of(State);
        _fade = isAnswer ? 1 : 0;
        State = state;
        Show(state, isAnswer ? Colors.Of(state) : _from);
        OnStateChanged(state);
    }

    private ControlState FindState() =>
        !_isAllowed ? ControlState.Disabled
        : IsPressed && IsHovered ? ControlState.Pressed
        : IsHovered || IsPressed ? ControlState.Hovered
        : ControlState.Normal;

    private void Show(ControlState state, Color tint)
    {
        if ((Target ?? RectTransform.Graphic) is { } target)
            target.Tint = tint;
        foreach (var label in Labels)
            label.Tint = state == ControlState.Disabled ? Colors.Disabled : Color.White;
    }
}
