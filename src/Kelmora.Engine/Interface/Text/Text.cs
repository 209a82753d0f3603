using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Shows rich text (see <see cref="Markup"/>). Its mesh has four vertices for each visible character or icon, in
/// reading order, and none for spaces and control characters. Other code can change these vertices until the text
/// changes.
/// </summary>
/// <remarks>Setting the same text again costs nothing, so it can be done in every frame.</remarks>
public partial class Text : Graphic, ILayoutElement
{
    private const float LineHeight = 1.25f;

    // Lines may be this much wider than the rectangle, so that rounding doesn't break a text in a rectangle that was
    // measured for it.
    private const float Tolerance = 0.05f;

    private readonly List<Letter> _letters = [];
    private readonly List<TextLine> _lines = [];
    [Authored] private char[] _source = [];
    [Authored] private int _length;
    private string? _value;
    private string? _plain;
    private bool _isRead;
    private Color _readColor;
    private float _readSize;
    private float _brokenWidth = float.NaN;
    private Vector2 _fittedRoom = new(float.NaN);
    private Letter? _ellipsis;
    private float _naturalWidth;
    private float _height;

    /// <summary>Unlike other graphics, a text lets the pointer through by default.</summary>
    public Text() => IsHitTarget = false;

    /// <summary>How often any text has been read and measured since the program started.</summary>
    public static int ReadCount { get; private set; }

    [Authored]
    public Font Font { get; set => Restyle(ref field, value); } = Font.Default;

    /// <summary>The size of the letters in units.</summary>
    [Authored]
    public float Size { get; set => Restyle(ref field, value); } = 30;

    [Authored]
    public bool IsBold { get; set => Restyle(ref field, value); }

    /// <summary>
    /// The smallest size to which a text shrinks when it doesn't fit; if it still doesn't, it ends in "…". When this is
    /// null, the text runs out of its rectangle instead.
    /// </summary>
    [Authored]
    public float? SmallestSize { get; set => Restyle(ref field, value); }

    /// <summary>False to show angle brackets as ordinary characters.</summary>
    [Authored]
    public bool HasMarkup { get; set => Restyle(ref field, value); } = true;

    /// <summary>True to break lines that are wider than the rectangle.</summary>
    [Authored]
    public bool Wraps { get; set => Restyle(ref field, value); } = true;

    /// <summary>
    /// The place of the text in its rectangle: (0, 1) is the upper left corner, (0.5, 0.5) the middle.
    /// </summary>
    [Authored]
    public Vector2 Anchor { get; set => Restyle(ref field, value); } = new(0, 1);

    /// <summary>The distance between lines, as a multiple of the usual one.</summary>
    [Authored]
    public float LineSpacing { get; set => Restyle(ref field, value); } = 1;

    /// <summary>The text, including its markup.</summary>
    public string Value
    {
        get => _value ??= new string(_source, 0, _length);
        set
        {
            if (SetValue(value))
                _value = value;
        }
    }

    /// <summary>
    /// The text as the player sees it, without markup. For each icon it has an object replacement character.
    /// </summary>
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
            Arrange(RectTransform.Rect.Size);
            return _lines.Count;
        }
    }

    public override Texture? Texture => Atlas.Texture;

    internal override PixelAlignment Alignment => PixelAlignment.Corner;

    /// <summary>Sets the text without making a string. Returns false when the text is the same as before.</summary>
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

    /// <summary>
    /// The preferred width fits the longest line without a break; the preferred height fits all lines at the present
    /// width.
    /// </summary>
    public LayoutWish? GetWish(int axis)
    {
        if (axis == 0)
        {
            Read();
            return new(0, _naturalWidth);
        }
        // Measured at the text's own size, even if the text is now shown smaller to fit.
        Read(Size);
        Break(RectTransform.SettledRect.Width);
        return new(_height, _height);
    }

    /// <summary>
    /// The position of the caret before a character of <see cref="PlainText"/>: the bottom of the line, in local space.
    /// </summary>
    public Vector2 CaretAt(int index, out float height)
    {
        var rect = RectTransform.Rect;
        Arrange(rect.Size);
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

    /// <summary>
    /// The index in <see cref="PlainText"/> of the place between two characters that is nearest to a local point.
    /// </summary>
    public int IndexAt(Vector2 local)
    {
        var rect = RectTransform.Rect;
        Arrange(rect.Size);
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
