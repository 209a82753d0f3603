using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Shows a texture, or a part of it, stretched over its rectangle. The texture may be one that a camera draws into.
/// </summary>
public class RawImage : Graphic
{
    private Texture? _texture;

    public override Texture? Texture => _texture.IsAlive() ? _texture : null;

    [Authored]
    public Texture? Picture
    {
        get => _texture;
        set => Change(ref _texture, value);
    }

    /// <summary>
    /// The part of the texture that is shown, as fractions of it. Outside 0 to 1, the texture's own
    /// <see cref="Texture.Wrap"/> decides.
    /// </summary>
    [Authored]
    public Rect TexRect { get; set => Change(ref field, value); } = new(0, 0, 1, 1);

    internal override PixelAlignment Alignment => PixelAlignment.Vertices;

    protected override void FillMesh(GraphicMesh mesh) => mesh.AddQuad(RectTransform.Rect, TexRect, Color);
}
