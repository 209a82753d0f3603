using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Interface;

/// <summary>A line of text that the player can edit while its object is the selected one.</summary>
[FrameOrder(EngineOrders.TextInputs)]
public partial class TextInput : Control, IBeginDragHandler, IDragHandler, ISelectHandler
{
    private const float BlinkSeconds = 0.5f;
    private const float CaretWidth = 3;

    /// <summary>The text that shows the value.</summary>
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

    /// <summary>A graphic that is shown while the value is empty.</summary>
    public Graphic? Placeholder;

    /// <summary>A graphic that is shown while the player edits the text.</summary>
    public Graphic? Mark;

    /// <summary>The greatest number of characters; 0 for no limit.</summary>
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

    /// <summary>Raised after every change, by the player or by setting <see cref="Value"/>.</summary>
    [field: Authored]
    public event Action<string>? Changed;

    /// <summary>
    /// Raised when the player has finished editing, by pressing Enter, by selecting something else, or by pressing
    /// Escape, which restores the old text.
    /// </summary>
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

    /// <summary>The selected part of the value.</summary>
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

    /// <summary>Selects a part of the text, and puts the caret at its end.</summary>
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
        // The input may still be the selected object from before it was hidden or switched off.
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
