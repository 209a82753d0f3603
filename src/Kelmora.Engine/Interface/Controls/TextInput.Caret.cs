/*
 * Shows where the player is in the text: a thin bar at the caret, a wider bar behind the selected
 * range, and a sideways shift for text wider than its frame. ShowCaret redraws all of this from
 * the caret and anchor indices, so it has to run after either index, the value or the editing
 * state has changed. TryIndexAt goes the other way and turns a pointer position into an index.
 */
namespace Kelmora.Engine.Interface;

partial class TextInput
{
    private bool TryIndexAt(PointerEvent pointer, out int index)
    {
        index = 0;
        if (Text is null || !pointer.OperatesControls || GetAbove<Canvas>() is not { } canvas
            || !canvas.ScreenToLocal(Text.RectTransform, pointer.Position, out var local))
            return false;
        index = Text.IndexAt(local);
        return true;
    }

    private Image NewBar(string name)
    {
        var bar = Text!.SceneObject.AddRect(name).Add<Image>();
        bar.IsHitTarget = false;
        bar.Enabled = false;
        return bar;
    }

    private void ShowCaret()
    {
        if (Mark is not null)
            Mark.Enabled = IsEditing;
        if (Text is null || _caret is null || _highlight is null)
            return;
        // The blink starts over, so the caret stays visible right after each move.
        _blink = 0;
        _caret.Enabled = IsEditing;
        _highlight.Enabled = IsEditing && _caretIndex != _anchorIndex;
        // Comes before the check for editing, because the text must also move back once editing
        // has ended.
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

    /// <summary>
    /// Moves text that is longer than its frame so that the caret can be seen, and back to its start after editing.
    /// </summary>
    private void KeepCaretInView()
    {
        var rect = Text!.RectTransform;
        if (rect.Parent is not RectTransform frame)
            return;
        var room = frame.Rect;
        var start = Place(0);
        var length = Place(_value.Length) - start;
        // Undoes the whole shift so far, unless text that is too long is being edited.
        var shift = -_shift;
        if (IsEditing && length > room.Width - CaretWidth)
        {
            var caret = Place(_caretIndex);
            // In a frame from 0 to 200, a caret at 300 gives 200 - 3 - 300 = -103.
            shift = caret > room.XMax - CaretWidth ? room.XMax - CaretWidth - caret : caret < room.XMin ? room.XMin - caret : 0;
            // No gap is left after the end of the text while its beginning is hidden.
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
