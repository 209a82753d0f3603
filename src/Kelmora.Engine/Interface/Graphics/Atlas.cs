using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// One texture for all letters and drawn sprites, so that a page needs few draws. When it is full it starts over,
/// larger if it may be: a new <see cref="Generation"/>, and whatever is on show is drawn into it again.
/// </summary>
internal static class Atlas
{
    private const int FirstSize = 2048;
    private const int LargestSize = 4096;
    private const int WhiteSize = 4;

    private static readonly Dictionary<AtlasKey, AtlasPart> Parts = [];
    private static AtlasRoom _room = new(FirstSize, 0);
    private static Texture? _texture;

    public static int Size { get; private set; } = FirstSize;

    /// <summary>Moves on when everything that was in it has lost its place.</summary>
    public static int Generation { get; private set; }

    /// <summary>Larger pictures would push all others out; they get a texture of their own.</summary>
    public static int LargestPicture => Size / 4;

    public static Texture Texture => _texture.IsAlive() ? _texture : Start(Size);

    /// <summary>A point that is plain white.</summary>
    public static Vector2 White => new(WhiteSize * 0.5f / Size);

    public static bool TryFind(in AtlasKey key, out AtlasPart part)
    {
        _ = Texture;
        return Parts.TryGetValue(key, out part);
    }

    /// <summary>
    /// Finds room and gives the rows to write into, from the bottom and <see cref="Size"/> wide. They begin one below
    /// the part: around it one pixel is free.
    /// </summary>
    public static Span<Color32> Add(in AtlasKey key, int width, int height, int left, int bottom, out AtlasPart part)
    {
        var texture = Texture;
        if (!_room.TryPlace(width + 2, height + 2, out var x, out var y))
        {
            texture = Start(Math.Min(Size * 2, LargestSize));
            if (!_room.TryPlace(width + 2, height + 2, out x, out y))
                throw new InvalidOperationException($"A picture of {width} x {height} pixels is too large for the interface.");
        }
        part = new(x + 1, y + 1, width, height, left, bottom);
        Parts.Add(key, part);
        return texture.EditRows<Color32>(y, height + 2);
    }

    private static Texture Start(int size)
    {
        if (_texture.IsAlive() && _texture.Width == size)
        {
            _texture.Edit<Color32>().Clear();
        }
        else
        {
            _texture?.Destroy();
            _texture = new Texture(size, size, name: "Interface atlas") { Filter = TextureFilter.Linear, Wrap = TextureWrap.Clamp };
        }
        Size = size;
        Generation++;
        Parts.Clear();
        _room = new(size, WhiteSize + 1);
        var pixels = _texture.Edit<Color32>();
        for (var row = 0; row < WhiteSize; row++)
            pixels.Slice(row * size, WhiteSize).Fill(Color32.White);
        return _texture;
    }
}
