using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// A line of text in the world, centred on its object. It is either seen through everything, or painted on a surface.
/// </summary>
[FrameOrder(EngineOrders.Labels)]
public sealed class WorldLabel : Component
{
    /// <summary>The size at which the letters are drawn in the atlas, in pixels.</summary>
    private const float Pixels = 48;

    /// <summary>The distance up to which painted letters are drawn, as a multiple of their size.</summary>
    private const float Readable = 140;

    private static readonly Vector2[] RimSides = [new(-1, 0), new(1, 0), new(0, -1), new(0, 1), new(-0.7f, -0.7f), new(0.7f, -0.7f), new(-0.7f, 0.7f),
        new(0.7f, 0.7f)];

    // Shared by all labels, because new numbers come up many times a second.
    private static VertexChannel<Vector3> _positions;
    private static VertexChannel<Color32> _colors;
    private static VertexChannel<Vector2> _texCoords;
    private static VertexChannel<int> _triangles;

    public string Value = "";
    public Color Color = Color.White;
    public Color RimColor = Color.Hex(0x1B2025);

    /// <summary>The width of the rim around the letters, as a share of their size.</summary>
    public float RimWidth = 0.05f;

    /// <summary>The size of the letters in world units.</summary>
    public float Size = 0.5f;

    /// <summary>
    /// True for letters painted on a surface: they are lit like the world, and drawn only when the camera is in front
    /// of them and near enough to read them.
    /// </summary>
    public bool IsPainted;

    // Arranges the letters; this object itself is never shown.
    private readonly Text _text = (Text)new SceneObject("Label", null, new RectTransform { SizeDelta = new(1000, Pixels * 2) })
        .Add(new Text { Size = Pixels, IsBold = true, Wraps = false, Anchor = new(0.5f, 0.5f) });

    private Mesh? _mesh;
    private Color _rimShown;
    private Material? _material;

    protected override void OnAfterFrame()
    {
        _text.Value = Value;
        _text.Color = Color;
        if (_text.Refresh(1) || _mesh is null || _rimShown != RimColor)
            Fill();
        if (_mesh!.VertexCount == 0)
            return;
        if (IsPainted && !IsReadable())
            return;
        _material ??= IsPainted ? MakePaint() : new Material("Label");
        _material.MainTexture = Atlas.Texture;
        Draw.Mesh(_mesh, 0, _material, Transform.LocalToWorld * Matrix.Scaled(new(Size / Pixels)), null, SceneObject.Layer, Shadows.None);
    }

    protected override void OnDestroy() => _mesh?.Destroy();

    private static Material MakePaint()
    {
        var paint = new Material("Particle");
        paint.SetFloat("_Glow", 0);
        return paint;
    }

    private bool IsReadable()
    {
        if (Camera.Main is not { } camera)
            return false;
        var way = camera.Transform.Position - Transform.Position;
        return way.Length() < Size * Readable && Vector3.Dot(way, Transform.Forward) < 0;
    }

    /// <summary>
    /// Fills the mesh with copies of the letters in the rim's colour, shifted to each side, and with the letters
    /// themselves on top.
    /// </summary>
    private void Fill()
    {
        _rimShown = RimColor;
        _mesh ??= new Mesh("Label");
        var letters = _text.Mesh;
        var (vertices, indices) = (letters.VertexCount, letters.Indices.Length);
        var copies = RimSides.Length + 1;
        _positions.Resize(vertices * copies);
        _colors.Resize(vertices * copies);
        _texCoords.Resize(vertices * copies);
        _triangles.Resize(indices * copies);
        var positions = _positions.Items;
        var colors = _colors.Items;
        var texCoords = _texCoords.Items;
        var triangles = _triangles.Items;
        for (var copy = 0; copy < copies; copy++)
        {
            var isRim = copy < RimSides.Length;
            var aside = isRim ? new Vector3(RimSides[copy] * (RimWidth * Pixels), 0) : default;
            for (var v = 0; v < vertices; v++)
            {
                var at = copy * vertices + v;
                positions[at] = letters.Positions[v] + aside;
                colors[at] = isRim ? RimColor : letters.Colors[v];
                texCoords[at] = new(letters.TexCoords[v].X, letters.TexCoords[v].Y);
            }
            for (var i = 0; i < indices; i++)
                triangles[copy * indices + i] = copy * vertices + letters.Indices[i];
        }
        _mesh.SetPositions(positions);
        _mesh.SetColors(colors);
        _mesh.SetTexCoords(0, texCoords);
        _mesh.SetIndices(0, triangles);
        _mesh.RecalculateBounds();
    }
}
