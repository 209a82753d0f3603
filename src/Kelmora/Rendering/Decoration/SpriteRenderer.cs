/*
 * Builds a mesh with four corners for the sprite, and shows it through a MeshRenderer that is
 * found or added on the same object. After each frame the sprite, size and color are compared with
 * those last shown, and the mesh is filled again on a difference, so setting the public fields is
 * enough to change the picture.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;

namespace Kelmora.Rendering;

/// <summary>Shows a sprite in the world, upright in the plane of its object.</summary>
public sealed class SpriteRenderer : Component
{
    private static readonly int[] Triangles = [0, 2, 1, 1, 2, 3];

    public Sprite? Sprite;

    /// <summary>The size in metres, before the scale of the object.</summary>
    public Vector2 Size = Vector2.One;

    public Color Color = Color.White;

    private readonly Mesh _mesh = new("Sprite");
    private MeshRenderer? _renderer;
    private (Sprite?, Vector2, Color) _shown;

    protected override void OnAfterFrame()
    {
        // Without a sprite the last picture stays.
        if (_shown == (Sprite, Size, Color) || Sprite is null)
            return;
        _shown = (Sprite, Size, Color);
        if (_renderer is null)
        {
            _renderer = Get<MeshRenderer>() ?? SceneObject.Add<MeshRenderer>();
            _renderer.Mesh = _mesh;
            _renderer.CastShadows = false;
            _renderer.ReceiveShadows = false;
        }
        // Sprites that share a texture keep the material and differ in texture coordinates.
        if (_renderer.Material?.MainTexture != Sprite.Texture)
            _renderer.Material = new Material("Unlit") { MainTexture = Sprite.Texture };
        var (half, part) = (Size / 2, Sprite.TexRect);
        // Lower left, lower right, upper left, upper right; the texture coordinates and Triangles
        // rely on this order.
        _mesh.SetPositions([new(-half, 0), new(half.X, -half.Y, 0), new(-half.X, half.Y, 0), new(half, 0)]);
        _mesh.SetTexCoords(0, [new Vector2(part.XMin, part.YMin), new(part.XMax, part.YMin), new(part.XMin, part.YMax), new(part.XMax, part.YMax)]);
        Color32 color = Color;
        _mesh.SetColors([color, color, color, color]);
        _mesh.SetIndices(0, Triangles);
    }
}
