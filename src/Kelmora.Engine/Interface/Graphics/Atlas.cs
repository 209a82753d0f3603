using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// One texture for all letters and drawn sprites, so that a page needs few draw calls. When it is full, it is emptied,
/// and enlarged if possible: this begins a new <see cref="Generation"/>, and everything that is shown is drawn into it
/// again.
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

    /// <summary>Rises each time the atlas is emptied, so that all parts found before are invalid.</summary>
    public static int Generation { get; private set; }

    /// <summary>
    /// The greatest width and height of a picture in the atlas, in pixels. Larger ones get a texture of their own.
    /// </summary>
    public static int LargestPicture => Size / 4;

    public static Texture Texture => _texture.IsAlive() ? _texture : Start(Size);

    /// <summary>The texture coordinates of a point that is plain white.</summary>
    public static Vector2 White => new(WhiteSize * 0.5f / Size);

    public static bool TryFind(in AtlasKey key, out AtlasPart part)
    {
        _ = Texture;
        return Parts.TryGetValue(key, out part);
    }

    /// <summary>
    /// Reserves space for a picture with a free pixel on each side. Returns the rows to write into, from the bottom,
    /// each <see cref="Size"/> pixels wide. The first of them is the free row below the picture.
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
