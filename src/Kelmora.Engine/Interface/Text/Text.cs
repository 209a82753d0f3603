using System.Runtime.InteropServices;
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Shows rich text (see <see cref="Markup"/>). Its mesh has four vertices for each visible character, icons included,
/// in reading order, and none for blanks and control characters; they can be written until the text changes.
/// </summary>
/// <remarks>Setting the text it already has does nothing at all, so it may be set every frame.</remarks>
public class Text : Graphic, ILayoutElement
{
    private const float LineHeight = 1.25f;

    // Lines may be this much wider than the room, so that a text fits where it was measured to fit.
    private const float Tolerance = 0.05f;

    private readonly List<Letter> _letters = [];
    private readonly List<TextLine> _lines = [];
    [Authored] private char[] _source = [];
    [Authored] private int _length;
    private string? _value;
    private string? _plain;
    private bool _isRead;
    private Color _readColor;
    private float _brokenWidth = float.NaN;
    private float _naturalWidth;
    private float _height;

    /// <summary>A text lets the pointer through until it is told not to.</summary>
    public Text() => IsHitTarget = false;

    /// <summary>How often texts were read and measured since the program started.</summary>
    public static int ReadCount { get; private set; }

    [Authored]
    public Font Font { get; set => Restyle(ref field, value); } = Font.Default;

    /// <summary>The height of the letters in units.</summary>
    [Authored]
    public float Size { get; set => Restyle(ref field, value); } = 30;

    [Authored]
    public bool IsBold { get; set => Restyle(ref field, value); }

    /// <summary>Off, angle brackets are letters like others.</summary>
    [Authored]
    public bool HasMarkup { get; set => Restyle(ref field, value); } = true;

    /// <summary>Breaks lines that are wider than the rectangle.</summary>
    [Authored]
    public bool Wraps { get; set => Restyle(ref field, value); } = true;

    /// <summary>Where the text lies in its rectangle: (0, 1) is the upper left, (0.5, 0.5) the middle.</summary>
    [Authored]
    public Vector2 Anchor { get; set => Restyle(ref field, value); } = new(0, 1);

    /// <summary>The distance of lines, 1 is the font's own.</summary>
    [Authored]
    public float LineSpacing { get; set => Restyle(ref field, value); } = 1;

    /// <summary>The text with its markup.</summary>
    public string Value
    {
        get => _value ??= new string(_source, 0, _length);
        set
        {
            if (SetValue(value))
                _value = value;
        }
    }

    /// <summary>The text as it is seen, without markup; an icon is the object replacement character.</summary>
    public string PlainText
    {
        get
        {
            Read();
            return _plain ??= string.Create(_letters.Count, _letters, static (chars, letters) =>
            {
                for (var i = 0; i < chars.Length; i++)
                    chars[i] = letters[i].Char;
            });
        }
    }

    public int LineCount
    {
        get
        {
            Break(RectTransform.Rect.Width);
            return _lines.Count;
        }
    }

    public override Texture? Texture => Atlas.Texture;

    internal override PixelAlignment Alignment => PixelAlignment.Corner;

    /// <summary>Sets the text without making a string of it; false when it is the text already.</summary>
    public bool SetValue(ReadOnlySpan<char> value)
    {
        if (value.SequenceEqual(_source.AsSpan(0, _length)))
            return false;
        if (_source.Length < value.Length)
            _source = new char[Math.Max(value.Length, _source.Length * 2)];
        value.CopyTo(_source);
        _length = value.Length;
        _value = null;
        MarkText();
        return true;
    }

    /// <summary>Wide enough for every line unbroken, and as high as the lines at its present width.</summary>
    public LayoutWish? GetWish(int axis)
    {
        if (axis == 0)
        {
            Read();
            return new(0, _naturalWidth);
        }
        Break(RectTransform.SettledRect.Width);
        return new(_height, _height);
    }

    /// <summary>The place before a character of <see cref="PlainText"/>, at the bottom of its line, in local space.</summary>
    public Vector2 CaretAt(int index, out float height)
    {
        var rect = RectTransform.Rect;
        Break(rect.Width);
        var top = rect.YMax - (rect.Height - _height) * (1 - Anchor.Y);
        for (var i = 0; i < _lines.Count; i++)
        {
            var line = _lines[i];
            top -= line.Height;
            if (index >= line.End && i + 1 < _lines.Count)
                continue;
            height = line.Height;
            var x = index < line.End ? _letters[index].X : line.End > line.Start ? _letters[line.End - 1].X + _letters[line.End - 1].Width : 0;
            return new(LineStart(rect, line) + x, top);
        }
        height = Size * LineHeight * LineSpacing;
        return new(rect.XMin + rect.Width * Anchor.X, top - height);
    }

    /// <summary>The character boundary nearest to a local point.</summary>
    public int IndexAt(Vector2 local)
    {
        var rect = RectTransform.Rect;
        Break(rect.Width);
        var bottom = rect.YMax - (rect.Height - _height) * (1 - Anchor.Y);
        for (var i = 0; i < _lines.Count; i++)
        {
            var line = _lines[i];
            bottom -= line.Height;
            if (local.Y < bottom && i + 1 < _lines.Count)
                continue;
            var x = local.X - LineStart(rect, line);
            for (var letter = line.Start; letter < line.End; letter++)
                if (_letters[letter].Char == '\n' || x < _letters[letter].X + _letters[letter].Width / 2)
                    return letter;
            return line.End;
        }
        return 0;
    }

    protected override void FillMesh(GraphicMesh mesh)
    {
        // A new colour comes here without a new text.
        _isRead &= _readColor == Color;
        var rect = RectTransform.Rect;
        Break(rect.Width);
        var scale = PixelScale;
        var letters = CollectionsMarshal.AsSpan(_letters);
        var top = (rect.Height - _height) * (1 - Anchor.Y);
        foreach (var line in _lines)
        {
            var start = MathF.Round((LineStart(rect, line) - rect.XMin) * scale);
            var baseline = MathF.Round((top + line.Ascent) * scale);
            top += line.Height;
            for (var i = line.Start; i < line.End; i++)
            {
                ref readonly var letter = ref letters[i];
                if (letter.IsBlank)
                    continue;
                var x = start + letter.X * scale;
                if (letter.Icon is not null)
                    AddIcon(mesh, rect, letter, MathF.Round(x), baseline, scale);
                else
                    AddLetter(mesh, rect, letter, x, baseline, scale);
            }
        }
    }

    private static void AddLetter(GraphicMesh mesh, Rect rect, in Letter letter, float x, float baseline, float scale)
    {
        // Larger letters than these are rare and may be a little soft.
        const float largest = 256;
        if (letter.Form.Face is null)
        {
            mesh.AddQuad(new Rect(rect.XMin + x / scale, rect.YMax - baseline / scale, 0, 0), default, letter.Color);
            return;
        }
        var size = letter.Size * scale;
        var shrink = MathF.Min(largest / size, 1);
        var quarters = (int)MathF.Round(x * shrink * 4);
        var part = Rasters.Find(letter.Form.Face, letter.Form.Glyph, Math.Max((int)MathF.Round(size * shrink * 4), 1), quarters & 3);
        var unit = 1 / (scale * shrink);
        mesh.AddQuad(new Rect(
            rect.XMin + ((quarters >> 2) + part.Left) * unit, rect.YMax + (part.Bottom - baseline * shrink) * unit,
            part.Width * unit, part.Height * unit), part.TexRect, letter.Color);
    }

    private static void AddIcon(GraphicMesh mesh, Rect rect, in Letter letter, float x, float baseline, float scale)
    {
        var (height, below) = Markup.IconPlace(letter.Form.Face);
        var pixels = new Vector2(MathF.Max(MathF.Round(letter.Width * scale), 1), MathF.Max(MathF.Round(height * letter.Size * scale), 1));
        var bottom = baseline + MathF.Round(below * letter.Size * scale);
        var tex = Rasters.Find(letter.Icon!, (int)pixels.X, (int)pixels.Y).TexRect;
        mesh.AddQuad(new Rect(rect.XMin + x / scale, rect.YMax - bottom / scale, pixels.X / scale, pixels.Y / scale), tex, letter.Color);
    }

    private float LineStart(Rect rect, in TextLine line) => rect.XMin + (rect.Width - line.Width) * Anchor.X;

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

    private void Restyle<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkText();
    }

    private void MarkText()
    {
        _isRead = false;
        MarkMesh();
        MarkLayout();
    }
}
