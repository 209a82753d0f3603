/*
 * Carries out the keys and typed text that OnFrame passes on while the player edits. The selection
 * lies between the anchor and the caret, in either order, and is empty when both are equal.
 * Typing, pasting, cutting and deleting all end in Replace, which sets the value, puts both
 * indices behind the new text and raises Changed. Escape instead restores the old text through
 * Value.
 */
using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Interface;

partial class TextInput
{
    private void Press(in TypedInput typed)
    {
        var (key, isShift, isCommand) = (typed.Key, typed.IsShift, typed.IsCommand);
        var (low, high) = (Math.Min(_caretIndex, _anchorIndex), Math.Max(_caretIndex, _anchorIndex));
        switch (key)
        {
            case Key.Left:
                // Without Shift, a selection only collapses to its near end: with 2 to 5 selected,
                // Left goes to 2 and Right to 5.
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
                // Without a selection, low equals high, so the range reaches back from the caret.
                // At index 0 it is empty and Replace does nothing.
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
            case Key.Enter:
                Leave();
                break;
            case Key.Escape:
                // Restored before leaving, so that EditEnded reports the old text.
                Value = _valueBefore;
                Leave();
                // The key is used up, so that it doesn't also close the page.
                InputState.Use(Key.Escape);
                break;
        }
    }

    private void Leave()
    {
        // Editing ends before the selection is cleared, so a later OnDeselect finds nothing to end
        // and EditEnded is raised once.
        EndEdit();
        if (PointerSystem.Current is { } pointers && ReferenceEquals(pointers.Selected, SceneObject))
            pointers.Selected = null;
    }

    /// <summary>
    /// Keeping the anchor extends the selection; moving it along leaves none.
    /// </summary>
    private void GoTo(int index, bool marks) => Select(marks ? _anchorIndex : index, index);

    private void Insert(string text)
    {
        var (low, high) = (Math.Min(_caretIndex, _anchorIndex), Math.Max(_caretIndex, _anchorIndex));
        // The selected characters don't count as taken, since they are replaced. With a limit of
        // 10, a full value and 3 selected, 3 can be entered.
        text = Allowed(text, _value.Length - (high - low));
        if (text.Length > 0)
            Replace(low, high, text);
    }

    private void Replace(int from, int to, string text)
    {
        if (from == to && text.Length == 0)
            return;
        var value = string.Concat(_value.AsSpan(0, from), text, _value.AsSpan(to));
        // Set before ShowValue, which places the caret by these indices.
        _caretIndex = _anchorIndex = from + text.Length;
        if (value == _value)
            return;
        _value = value;
        ShowValue();
        Changed?.Invoke(_value);
    }

    /// <summary>
    /// The part of a text that can be entered: without control characters such as line breaks, and no longer than
    /// allowed.
    /// </summary>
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
        // A cut never splits a surrogate pair: if the last unit that fits is the first half of
        // one, it is dropped too.
        return text[..(room > 0 && char.IsHighSurrogate(text[room - 1]) ? room - 1 : room)];
    }

    /// <summary>
    /// Steps over a surrogate pair as one character, so the caret never stops inside it.
    /// </summary>
    private int Before(int index) => index <= 0 ? 0 : index > 1 && char.IsLowSurrogate(_value[index - 1]) ? index - 2 : index - 1;
    private int After(int index) =>
        index >= _value.Length ? _value.Length : index + 1 < _value.Length && char.IsHighSurrogate(_value[index]) ? index + 2 : index + 1;

    /// <summary>
    /// Skips spaces first, then the word before them: in "one two ", index 8 leads to 4.
    /// </summary>
    private int WordStart(int index)
    {
        while (index > 0 && char.IsWhiteSpace(_value[index - 1]))
            index--;
        while (index > 0 && !char.IsWhiteSpace(_value[index - 1]))
            index--;
        return index;
    }

    /// <summary>
    /// Skips the rest of the word, then the spaces after it: in "one two", index 0 leads to 4, the
    /// start of the next word.
    /// </summary>
    private int WordEnd(int index)
    {
        while (index < _value.Length && !char.IsWhiteSpace(_value[index]))
            index++;
        while (index < _value.Length && char.IsWhiteSpace(_value[index]))
            index++;
        return index;
    }
}
