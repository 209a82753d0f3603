namespace Kelmora.Engine.Interface;

/// <summary>
/// Base of everything that the player operates, such as buttons and sliders. It can be switched off, by itself or by a
/// group above, and shows its state by its colours: a reaction to the pointer is seen at once, the return to normal
/// fades.
/// </summary>
public abstract class Control : Component, IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler
{
    private const float FadeSeconds = 0.12f;

    /// <summary>
    /// The graphic that shows the colours of the state; null for the one on the control's own object.
    /// </summary>
    public Graphic? Target;

    /// <summary>Graphics that look disabled when the control is, but keep their colour in all other states.</summary>
    public readonly List<Graphic> Labels = [];

    /// <summary>
    /// True for a control where each of several quick clicks counts. On any other control, a double click or a click
    /// with two fingers counts only once.
    /// </summary>
    public bool IsForMany;

    private int _seenChanges = -1;
    private bool _isAllowed = true;
    private Color _from;
    private float _fade = 1;

    /// <summary>Raised when the player clicks the control while it is switched off.</summary>
    [field: Authored]
    public event Action? Refused;

    /// <summary>Whether the control itself is switched on; a group above may still switch it off.</summary>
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

    /// <summary>
    /// Whether the player can use the control: both the control itself and all groups above are switched on.
    /// </summary>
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
        // If the control was switched off and on between two frames, it isn't told again that the pointer is over it.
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

    /// <summary>
    /// Raises <see cref="Refused"/> if the control itself is switched off; called when it is clicked.
    /// </summary>
    protected void RefuseIfOff()
    {
        if (!Interactable)
            Refused?.Invoke();
    }

    /// <summary>Called when the state of the control has changed.</summary>
    protected virtual void OnStateChanged(ControlState state) { }

    private void Refresh()
    {
        _isAllowed = IsInteractable;
        var state = FindState();
        if (state == State)
        {
            // The control may have got other graphics since, which need its colours, too.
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
