using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// A picture, or a part of one. It can have borders that keep their width when it is stretched, and an outline that
/// isn't a rectangle.
/// </summary>
public class Sprite : Asset
{
    /// <summary>The number of pixels per world unit. In the interface, each pixel is one unit.</summary>
    public const float PixelsPerWorldUnit = 100;

    private readonly Texture? _texture;
    private Vector2[]? _vertices;
    private Vector2[]? _texCoords;
    private ushort[] _triangles = [0, 1, 2, 0, 2, 3];

    public Sprite(Texture texture, Rect? part = null, Edges border = default, string name = "")
    {
        _texture = texture;
        Part = part ?? new Rect(0, 0, texture.Width, texture.Height);
        Border = border;
        Name = name;
    }

    private protected Sprite(Vector2 size, Edges border, string name)
    {
        Part = new Rect(0, 0, size.X, size.Y);
        Border = border;
        Name = name;
    }

    public virtual Texture Texture => _texture!;

    /// <summary>The part of the texture that the sprite shows, in pixels from the lower left corner.</summary>
    public Rect Part { get; }

    /// <summary>The size in units of the interface.</summary>
    public Vector2 Size => Part.Size;

    /// <summary>The width of the borders that are not stretched in a nine-slice.</summary>
    public Edges Border { get; }

    public bool HasBorder => Border != default;

    /// <summary>The part of the texture that the sprite shows, as fractions of the texture.</summary>
    public virtual Rect TexRect => new(Part.X / Texture.Width, Part.Y / Texture.Height, Part.Width / Texture.Width, Part.Height / Texture.Height);

    /// <summary>The points of the outline in world units, relative to the middle.</summary>
    public ReadOnlySpan<Vector2> Vertices => _vertices ??= QuadVertices();

    /// <summary>The texture coordinates of each point of the outline.</summary>
    public ReadOnlySpan<Vector2> TexCoords => _texCoords ??= QuadTexCoords();

    public ReadOnlySpan<ushort> Triangles => _triangles;

    /// <summary>The box around the outline, in world units.</summary>
    public Bounds Bounds
    {
        get
        {
            var min = new Vector2(float.PositiveInfinity);
            var max = new Vector2(float.NegativeInfinity);
            foreach (var vertex in Vertices)
            {
                min = Vector2.Min(min, vertex);
                max = Vector2.Max(max, vertex);
            }
            return Bounds.FromMinMax(new(min, 0), new(max, 0));
        }
    }

    /// <summary>Sets an outline that isn't a rectangle.</summary>
    public void SetOutline(ReadOnlySpan<Vector2> vertices, ReadOnlySpan<Vector2> texCoords, ReadOnlySpan<ushort> triangles)
    {
        if (vertices.Length != texCoords.Length)
            throw new ArgumentException($"Sprite \"{Name}\" got {vertices.Length} vertices and {texCoords.Length} texture coordinates.");
        _vertices = vertices.ToArray();
        _texCoords = texCoords.ToArray();
        _triangles = triangles.ToArray();
    }

    private Vector2[] QuadVertices()
    {
        var half = Size / (2 * PixelsPerWorldUnit);
        return [-half, new(-half.X, half.Y), half, new(half.X, -half.Y)];
    }

    private Vector2[] QuadTexCoords()
    {
        var rect = TexRect;
        return [rect.Min, new(rect.XMin, rect.YMax), rect.Max, new(rect.XMax, rect.YMin)];
    }
}
