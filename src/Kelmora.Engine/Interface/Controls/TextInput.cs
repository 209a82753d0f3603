using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Interface;

/// <summary>One line of text that the player writes. He edits it while it is the selected object.</summary>
[FrameOrder(EngineOrders.TextInputs)]
public partial class TextInput : Control, IBeginDragHandler, IDragHandler, ISelectHandler
{
    private const float BlinkSeconds = 0.5f;
    private const float CaretWidth = 3;

    /// <summary>Shows what is written.</summary>
    [Authored]
    public Text? Text
    {
        get;
        set
        {
            field = value;
            if (SceneObject is { IsLive: true })
                TakeText();
        }
    }

    /// <summary>Shows while nothing is written.</summary>
    public Graphic? Placeholder;

    /// <summary>Seen while he writes.</summary>
    public Graphic? Mark;

    /// <summary>0 is without a limit.</summary>
    public int MaxLength;

    public Color CaretColor = Color.White;
    public Color HighlightColor = new(1, 1, 1, 0.25f);

    [Authored] private string _value = "";
    private string _valueBefore = "";
    [Authored] private Image? _caret;
    [Authored] private Image? _highlight;
    private int _caretIndex;
    private int _anchorIndex;
    private float _blink;
    private float _shift;

    /// <summary>Every change by the player or by <see cref="Value"/>.</summary>
    [field: Authored]
    public event Action<string>? Changed;

    /// <summary>The player is done: he pressed Enter or Escape, which takes his changes back, or selected something else.</summary>
    [field: Authored]
    public event Action<string>? EditEnded;

    public bool IsEditing { get; private set; }

    public string Value
    {
        get => _value;
        set
        {
            if (SetWithoutEvent(value))
                Changed?.Invoke(_value);
        }
    }

    /// <summary>The marked part of the value.</summary>
    public Range Selection => Math.Min(_caretIndex, _anchorIndex)..Math.Max(_caretIndex, _anchorIndex);

    public bool SetWithoutEvent(string value)
    {
        value = Allowed(value);
        if (value == _value)
            return false;
        _value = value;
        _caretIndex = Math.Min(_caretIndex, value.Length);
        _anchorIndex = Math.Min(_anchorIndex, value.Length);
        ShowValue();
        return true;
    }

    /// <summary>Marks a part and puts the caret at its end.</summary>
    public void Select(int from, int to)
    {
        _anchorIndex = Math.Clamp(from, 0, _value.Length);
        _caretIndex = Math.Clamp(to, 0, _value.Length);
        ShowCaret();
    }

    public void OnSelect()
    {
        if (!IsLive || !IsInteractable)
            return;
        IsEditing = true;
        _valueBefore = _value;
        Select(0, _value.Length);
        var area = GetAbove<Canvas>()?.ScreenRect(RectTransform) ?? default;
        InputState.Device.StartTextInput(area.Min, area.Size);
    }

    public void OnDeselect() => EndEdit();

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        // It may have stayed selected while it was hidden or did not answer.
        if (!IsEditing && ReferenceEquals(pointer.Selected, SceneObject))
            OnSelect();
        if (!IsEditing || !TryIndexAt(pointer, out var index))
            return;
        Select(index, index);
        pointer.UsesDragThreshold = false;
    }

    public void OnBeginDrag(PointerEvent pointer) { }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsEditing && TryIndexAt(pointer, out var index))
            Select(_anchorIndex, index);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        TakeText();
    }

    protected override void OnDisable()
    {
        EndEdit();
        base.OnDisable();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!IsEditing)
            return;
        if (!IsInteractable)
        {
            EndEdit();
            return;
        }
        foreach (ref readonly var typed in InputState.Typed)
        {
            if (typed.Text is { } text)
                Insert(text);
            else
                Press(typed);
            if (!IsEditing)
                return;
        }
        _blink += Clock.UnscaledFrameTime;
        if (_caret is not null)
            _caret.Enabled = _blink % (2 * BlinkSeconds) < BlinkSeconds;
    }

    private void EndEdit()
    {
        if (!IsEditing)
            return;
        IsEditing = false;
        InputState.Device.StopTextInput();
        ShowCaret();
        EditEnded?.Invoke(_value);
    }

    private void TakeText()
    {
        if (Text is not null)
        {
            Text.HasMarkup = false;
            Text.Wraps = false;
            _highlight ??= NewBar("Highlight");
            _caret ??= NewBar("Caret");
        }
        ShowValue();
    }

    private void ShowValue()
    {
        if (Text is not null)
            Text.Value = _value;
        if (Placeholder is not null)
            Placeholder.Enabled = _value.Length == 0;
        ShowCaret();
    }
}
