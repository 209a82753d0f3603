using System.Runtime.InteropServices;

namespace Kelmora.Engine.Interface;

partial class Text
{
    private const float FittingStep = 2;

    // The text may be this much higher than its rectangle, because there is free space above the first line and below
    // the last.
    private const float FittingTolerance = 4;

    private void Read()
    {
        if (!_isRead)
            Read(Size);
    }

    /// <summary>
    /// Reads the text with letters of a size. At the text's own size, its natural width is measured as well.
    /// </summary>
    private void Read(float size)
    {
        if (_isRead && _readSize == size)
            return;
        _isRead = true;
        _readColor = Color;
        _readSize = size;
        ReadCount++;
        Markup.Read(_source.AsSpan(0, _length), HasMarkup, Font, size, IsBold, Color, _letters);
        _plain = null;
        _ellipsis = null;
        _brokenWidth = float.NaN;
        _fittedRoom = new(float.NaN);
        if (size == Size)
            _naturalWidth = WidestLine();
    }

    private float WidestLine()
    {
        float widest = 0, width = 0;
        foreach (ref readonly var letter in CollectionsMarshal.AsSpan(_letters))
        {
            width = letter.Char == '\n' ? 0 : width + letter.Width;
            widest = MathF.Max(widest, width);
        }
        return widest;
    }

    /// <summary>Breaks the text into lines, shrunk or cut off if necessary, for a space of this size.</summary>
    private void Arrange(Vector2 room)
    {
        Read();
        if (SmallestSize is not { } smallest)
        {
            Break(room.X);
            return;
        }
        if (_fittedRoom == room)
            return;
        Read(Size);
        Break(room.X);
        while (room.X > 0 && !Fits(room))
        {
            if (_readSize <= smallest)
            {
                Cut(room);
                break;
            }
            // For a single line, the right size can be computed from its width. For several lines, the next smaller
            // size is tried.
            var next = Wraps ? _readSize - FittingStep : MathF.Min(_readSize - 1, MathF.Floor(_readSize * room.X / MathF.Max(WidestLine(), 1)));
            Read(MathF.Max(next, smallest));
            Break(room.X);
        }
        _fittedRoom = room;
    }

    private bool Fits(Vector2 room) => Wraps ? _height <= room.Y + FittingTolerance || _lines.Count <= 1 : WidestLine() <= room.X + Tolerance;

    /// <summary>Removes the lines that don't fit, and ends the last remaining one in "…".</summary>
    private void Cut(Vector2 room)
    {
        while (_lines.Count > 1 && _height > room.Y + FittingTolerance)
        {
            _height -= _lines[^1].Height;
            _lines.RemoveAt(_lines.Count - 1);
        }
        var letters = CollectionsMarshal.AsSpan(_letters);
        var line = _lines[^1];
        var form = Font.Find('…', IsBold);
        var width = form.Advance * _readSize;
        var end = line.End;
        while (end > line.Start && (letters[end - 1].IsBlank || letters[end - 1].X + letters[end - 1].Width + width > room.X + Tolerance))
            end--;
        var x = end > line.Start ? letters[end - 1].X + letters[end - 1].Width : 0;
        _ellipsis = new Letter { Char = '…', Form = form, Size = _readSize, Width = width, Color = end > line.Start ? letters[end - 1].Color : Color, X = x };
        _lines[^1] = line with { End = end, Width = x + width };
    }

    private void Break(float width)
    {
        Read();
        if (_brokenWidth == width)
            return;
        _brokenWidth = width;
        _fittedRoom = new(float.NaN);
        _ellipsis = null;
        _lines.Clear();
        _height = 0;
        var letters = CollectionsMarshal.AsSpan(_letters);
        var most = Wraps ? width + Tolerance : float.PositiveInfinity;
        int start = 0, breakable = -1;
        var x = 0f;
        for (var i = 0; i < letters.Length; i++)
        {
            ref var letter = ref letters[i];
            letter.X = x;
            x += letter.Width;
            if (letter.Char == '\n')
            {
                AddLine(letters, start, i + 1);
                start = i + 1;
                breakable = -1;
                x = 0;
                continue;
            }
            if (x > most && i > start && !letter.IsBlank)
            {
                // The line breaks at the last possible place, or within a word that is too long for a line.
                var end = breakable > start ? breakable : i;
                AddLine(letters, start, end);
                var shift = letters[end].X;
                for (var j = end; j <= i; j++)
                    letters[j].X -= shift;
                start = end;
                breakable = -1;
                x -= shift;
            }
            if (CanBreakAfter(letters, i))
                breakable = i + 1;
        }
        if (start < letters.Length || letters.Length > 0 && letters[^1].Char == '\n' || letters.Length == 0)
            AddLine(letters, start, letters.Length);
    }

    private void AddLine(ReadOnlySpan<Letter> letters, int start, int end)
    {
        var face = Font.Face(IsBold);
        var size = start < end ? 0 : _readSize;
        for (var i = start; i < end; i++)
            size = MathF.Max(size, letters[i].Size);
        var last = end;
        while (last > start && letters[last - 1].IsBlank)
            last--;
        var height = size * LineHeight * LineSpacing;
        var ascent = height / 2 + face.CapHeight * size / 2;
        _lines.Add(new(start, end, last > start ? letters[last - 1].X + letters[last - 1].Width : 0, ascent, height));
        _height += height;
    }

    /// <summary>
    /// Whether a line can end after a character: after spaces and dashes, and between characters of languages that are
    /// written without spaces.
    /// </summary>
    private static bool CanBreakAfter(ReadOnlySpan<Letter> letters, int index)
    {
        var c = letters[index].Char;
        if (c is ' ' or '\t' or '-' or '\u2013' or '\u2014')
            return true;
        if (index + 1 >= letters.Length || char.IsHighSurrogate(c))
            return false;
        var next = letters[index + 1].Char;
        return (IsIdeograph(c) || IsIdeograph(next)) && !"、。，．！？：；）」』】》〉,.!?:;)".Contains(next) && !"（「『【《〈(".Contains(c) && !char.IsLowSurrogate(next);

        static bool IsIdeograph(char c) =>
            c is >= '\u2E80' and < '\uA4D0' or >= '\uAC00' and <= '\uD7A3' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFFEF';
    }
}
