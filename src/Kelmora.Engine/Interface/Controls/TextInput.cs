using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Interface;

/// <summary>One line of text that the player writes. He edits it while it is the selected object.</summary>
public class TextInput : Control, IBeginDragHandler, IDragHandler, ISelectHandler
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

    /// <summary>The place where he writes, as an index into the value.</summary>
    public int CaretIndex => _caretIndex;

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
                Press(typed.Key);
            if (!IsEditing)
                return;
        }
        _blink += Clock.UnscaledFrameTime;
        if (_caret is not null)
            _caret.Enabled = _blink % (2 * BlinkSeconds) < BlinkSeconds;
    }

    private void Press(Key key)
    {
        var isShift = InputState.IsShiftHeld;
        var isCommand = InputState.IsControlHeld || InputState.IsHeld(Key.LeftMeta) || InputState.IsHeld(Key.RightMeta);
        var (low, high) = (Math.Min(_caretIndex, _anchorIndex), Math.Max(_caretIndex, _anchorIndex));
        switch (key)
        {
            case Key.Left:
                GoTo(low < high && !isShift ? low : isCommand ? WordStart(_caretIndex) : Before(_caretIndex), isShift);
                break;
            case Key.Right:
                GoTo(low < high && !isShift ? high : isCommand ? WordEnd(_caretIndex) : After(_caretIndex), isShift);
                break;
            case Key.Home or Key.Up:
                GoTo(0, isShift);
                break;
            case Key.End or Key.Down:
                GoTo(_value.Length, isShift);
                break;
            case Key.Backspace:
                Replace(low < high ? low : isCommand ? WordStart(low) : Before(low), high, "");
                break;
            case Key.Delete:
                Replace(low, low < high ? high : isCommand ? WordEnd(high) : After(high), "");
                break;
            case Key.A when isCommand:
                Select(0, _value.Length);
                break;
            case Key.C when isCommand && low < high:
                InputState.Device.ClipboardText = _value[low..high];
                break;
            case Key.X when isCommand && low < high:
                InputState.Device.ClipboardText = _value[low..high];
                Replace(low, high, "");
                break;
            case Key.V when isCommand:
                Insert(InputState.Device.ClipboardText);
                break;
            case Key.Enter or Key.KeypadEnter:
                Leave();
                break;
            case Key.Escape:
                Value = _valueBefore;
                Leave();
                break;
        }
    }

    private void Leave()
    {
        EndEdit();
        if (PointerSystem.Current is { } pointers && ReferenceEquals(pointers.Selected, SceneObject))
            pointers.Selected = null;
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

    private void GoTo(int index, bool marks) => Select(marks ? _anchorIndex : index, index);

    private void Insert(string text)
    {
        var (low, high) = (Math.Min(_caretIndex, _anchorIndex), Math.Max(_caretIndex, _anchorIndex));
        text = Allowed(text, _value.Length - (high - low));
        if (text.Length > 0)
            Replace(low, high, text);
    }

    private void Replace(int from, int to, string text)
    {
        if (from == to && text.Length == 0)
            return;
        var value = string.Concat(_value.AsSpan(0, from), text, _value.AsSpan(to));
        _caretIndex = _anchorIndex = from + text.Length;
        if (value == _value)
            return;
        _value = value;
        ShowValue();
        Changed?.Invoke(_value);
    }

    /// <summary>One line, no control characters, and no more than there is room for.</summary>
    private string Allowed(string text, int taken = 0)
    {
        foreach (var c in text)
            if (char.IsControl(c))
            {
                text = string.Concat(System.Linq.Enumerable.Where(text, static c => !char.IsControl(c)));
                break;
            }
        var room = MaxLength > 0 ? Math.Max(MaxLength - taken, 0) : int.MaxValue;
        if (text.Length <= room)
            return text;
        return text[..(room > 0 && char.IsHighSurrogate(text[room - 1]) ? room - 1 : room)];
    }

    private int Before(int index) => index <= 0 ? 0 : index > 1 && char.IsLowSurrogate(_value[index - 1]) ? index - 2 : index - 1;
    private int After(int index) => index >= _value.Length ? _value.Length : index + 1 < _value.Length && char.IsHighSurrogate(_value[index]) ? index + 2 : index + 1;

    private int WordStart(int index)
    {
        while (index > 0 && char.IsWhiteSpace(_value[index - 1]))
            index--;
        while (index > 0 && !char.IsWhiteSpace(_value[index - 1]))
            index--;
        return index;
    }

    private int WordEnd(int index)
    {
        while (index < _value.Length && !char.IsWhiteSpace(_value[index]))
            index++;
        while (index < _value.Length && char.IsWhiteSpace(_value[index]))
            index++;
        return index;
    }

    private bool TryIndexAt(PointerEvent pointer, out int index)
    {
        index = 0;
        if (Text is null || pointer.PointerId < -1 || GetAbove<Canvas>() is not { } canvas || !canvas.ScreenToLocal(Text.RectTransform, pointer.Position, out var local))
            return false;
        index = Text.IndexAt(local);
        return true;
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

    private Image NewBar(string name)
    {
        var bar = Text!.SceneObject.AddRect(name).Add<Image>();
        bar.IsHitTarget = false;
        bar.Enabled = false;
        return bar;
    }

    private void ShowValue()
    {
        if (Text is not null)
            Text.Value = _value;
        if (Placeholder is not null)
            Placeholder.Enabled = _value.Length == 0;
        ShowCaret();
    }

    private void ShowCaret()
    {
        if (Text is null || _caret is null || _highlight is null)
            return;
        _blink = 0;
        _caret.Enabled = IsEditing;
        _highlight.Enabled = IsEditing && _caretIndex != _anchorIndex;
        KeepCaretInView();
        if (!IsEditing)
            return;
        var caret = Text.CaretAt(_caretIndex, out var height);
        var other = Text.CaretAt(_anchorIndex, out _);
        _caret.Color = CaretColor;
        _highlight.Color = HighlightColor;
        PlaceBar(_caret, caret.X - CaretWidth / 2, caret.Y, CaretWidth, height);
        PlaceBar(_highlight, MathF.Min(caret.X, other.X), caret.Y, MathF.Abs(caret.X - other.X), height);
    }

    private void PlaceBar(Image bar, float x, float y, float width, float height)
    {
        var corner = Text!.RectTransform.Rect.Min;
        bar.RectTransform.At(Vector2.Zero, new Vector2(x, y) - corner, new(width, height));
    }

    /// <summary>Text longer than its frame is moved so that the caret can be seen, and back to its start afterwards.</summary>
    private void KeepCaretInView()
    {
        var rect = Text!.RectTransform;
        if (rect.Parent is not RectTransform frame)
            return;
        var room = frame.Rect;
        var start = Place(0);
        var length = Place(_value.Length) - start;
        var shift = -_shift;
        if (IsEditing && length > room.Width - CaretWidth)
        {
            var caret = Place(_caretIndex);
            shift = caret > room.XMax - CaretWidth ? room.XMax - CaretWidth - caret : caret < room.XMin ? room.XMin - caret : 0;
            // No gap behind the end while there is more to see before it.
            shift = MathF.Max(shift, room.XMax - CaretWidth - (start + length));
            shift = MathF.Min(shift, room.XMin - start);
        }
        if (MathF.Abs(shift) < 0.01f)
            return;
        _shift += shift;
        rect.AnchoredPosition += new Vector2(shift, 0);

        float Place(int index) => rect.PointTo(frame, new(Text.CaretAt(index, out _), 0)).X;
    }
}
