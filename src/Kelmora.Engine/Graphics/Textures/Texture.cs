using System.Runtime.InteropServices;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// A picture for shaders. Its pixels are kept in memory and can be read and changed; the first row is the bottom one.
/// The size can't be changed: make a new texture instead.
/// </summary>
public class Texture : GraphicsResource
{
    private static Texture? _white;
    private byte[]?[] _levels;
    private List<(int First, int Count)>? _changedRows;

    public Texture(int width, int height, TextureFormat format = TextureFormat.Rgba8, bool mipmaps = false, string name = "")
        : this(width, height, 1, format, mipmaps, name) { }

    protected Texture(int width, int height, int slices, TextureFormat format, bool mipmaps, string name)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        Name = name;
        Width = width;
        Height = height;
        Slices = slices;
        Format = format;
        LevelCount = mipmaps ? 1 + BitOperations.Log2((uint)Math.Max(width, height)) : 1;
        _levels = new byte[]?[LevelCount];
    }

    /// <summary>A plain white texture, for shaders that expect one where there is none.</summary>
    public static Texture White
    {
        get
        {
            if (!_white.IsAlive())
            {
                _white = new Texture(4, 4, name: "White");
                _white.Edit<Color32>().Fill(Color32.White);
            }
            return _white;
        }
    }

    public int Width { get; }
    public int Height { get; }
    public TextureFormat Format { get; }

    /// <summary>The number of pictures in the texture; more than one only in a <see cref="TextureArray"/>.</summary>
    public int Slices { get; }

    /// <summary>
    /// The number of mipmap levels: the picture and its halved copies down to one pixel, or 1 without mipmaps.
    /// </summary>
    public int LevelCount { get; }

    public TextureFilter Filter
    {
        get;
        set
        {
            field = value;
            SamplingVersion++;
        }
    }

    public TextureWrap Wrap
    {
        get;
        set
        {
            field = value;
            SamplingVersion++;
        }
    }

    internal int SamplingVersion { get; private set; }

    /// <summary>The last version in which more than <see cref="ChangedRows"/> was changed.</summary>
    internal int WholeVersion { get; private set; }

    internal ReadOnlySpan<(int First, int Count)> ChangedRows => CollectionsMarshal.AsSpan(_changedRows);

    /// <summary>
    /// The pixels, row by row from the bottom, and slice after slice. T is any plain type with the size of a pixel, or
    /// byte.
    /// </summary>
    public ReadOnlySpan<T> Pixels<T>(int level = 0) where T : unmanaged => View<T>(level);

    /// <summary>The pixels for writing. The graphics card gets them when the texture is next drawn.</summary>
    public Span<T> Edit<T>(int level = 0) where T : unmanaged
    {
        MarkChanged();
        WholeVersion = Version;
        _changedRows?.Clear();
        return View<T>(level);
    }

    /// <summary>
    /// Some rows for writing, in a texture without mipmaps. Only these rows are sent to the graphics card.
    /// </summary>
    public Span<T> EditRows<T>(int first, int count) where T : unmanaged
    {
        if (LevelCount > 1 || Slices > 1)
            throw new InvalidOperationException($"Texture \"{Name}\" can only be edited whole.");
        MarkChanged();
        (_changedRows ??= []).Add((first, count));
        var pixels = View<T>(0);
        var row = pixels.Length / Height;
        return pixels.Slice(first * row, count * row);
    }

    public void SetPixels<T>(ReadOnlySpan<T> pixels, int slice = 0, int level = 0) where T : unmanaged
    {
        var target = Edit<T>(level);
        var length = target.Length / Slices;
        if (pixels.Length != length)
            throw new ArgumentException($"Texture \"{Name}\" takes {length} values, got {pixels.Length}.");
        pixels.CopyTo(target[(slice * length)..]);
    }

    internal int LevelWidth(int level) => Math.Max(Width >> level, 1);
    internal int LevelHeight(int level) => Math.Max(Height >> level, 1);

    /// <summary>
    /// The stored bytes of a mipmap level; null when it was never written, and so is computed from the first level.
    /// </summary>
    internal byte[]? Stored(int level) => _levels[level];

    /// <summary>Called after the changed rows were sent to the graphics card.</summary>
    internal void ForgetChangedRows() => _changedRows?.Clear();

    protected override void OnDestroyed() => _levels = new byte[]?[LevelCount];

    private Span<T> View<T>(int level) where T : unmanaged
    {
        var pixel = Format.BytesPerPixel();
        if (Marshal.SizeOf<T>() != pixel && typeof(T) != typeof(byte))
            throw new ArgumentException($"A pixel of {Format} has {pixel} bytes, not those of {typeof(T).Name}.");
        return MemoryMarshal.Cast<byte, T>((_levels[level] ??= new byte[LevelWidth(level) * LevelHeight(level) * Slices * pixel]).AsSpan());
    }
}
