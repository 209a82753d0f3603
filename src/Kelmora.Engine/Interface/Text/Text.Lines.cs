using System.Runtime.InteropServices;

namespace Kelmora.Engine.Interface;

partial class Text
{
    private void Read()
    {
        if (_isRead)
            return;
        _isRead = true;
        _readColor = Color;
        ReadCount++;
        Markup.Read(_source.AsSpan(0, _length), HasMarkup, Font, Size, IsBold, Color, _letters);
        _plain = null;
        _brokenWidth = float.NaN;
        _naturalWidth = 0;
        var width = 0f;
        foreach (ref readonly var letter in CollectionsMarshal.AsSpan(_letters))
        {
            width = letter.Char == '\n' ? 0 : width + letter.Width;
            _naturalWidth = MathF.Max(_naturalWidth, width);
        }
    }

    private void Break(float width)
    {
        Read();
        if (_brokenWidth == width)
            return;
        _brokenWidth = width;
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
                (start, breakable, x) = (i + 1, -1, 0);
                continue;
            }
            if (x > most && i > start && !letter.IsBlank)
            {
                // After the last blank, or in the middle of a word that is too long for a line.
                var end = breakable > start ? breakable : i;
                AddLine(letters, start, end);
                var shift = letters[end].X;
                for (var j = end; j <= i; j++)
                    letters[j].X -= shift;
                (start, breakable, x) = (end, -1, x - shift);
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
        var size = start < end ? 0 : Size;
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

    /// <summary>After blanks and dashes, and between the characters of languages that write without blanks.</summary>
    private static bool CanBreakAfter(ReadOnlySpan<Letter> letters, int index)
    {
        var c = letters[index].Char;
        if (c is ' ' or '\t' or '-' or '\u2013' or '\u2014')
            return true;
        if (index + 1 >= letters.Length || char.IsHighSurrogate(c))
            return false;
        var next = letters[index + 1].Char;
        return (IsIdeograph(c) || IsIdeograph(next)) && !"、。，．！？：；）」』】》〉,.!?:;)".Contains(next) && !"（「『【《〈(".Contains(c) && !char.IsLowSurrogate(next);

        static bool IsIdeograph(char c) => c is >= '\u2E80' and < '\uA4D0' or >= '\uAC00' and <= '\uD7A3' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFFEF';
    }
}
