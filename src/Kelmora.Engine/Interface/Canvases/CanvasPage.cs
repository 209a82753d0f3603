using System.Runtime.InteropServices;
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Everything that a canvas shows, as one mesh and a few draw calls. If nothing has changed, no work is done. Otherwise
/// all objects are visited once, but only the vertices of graphics that have changed or moved are computed anew.
/// Positions are in the space of the outermost canvas.
/// </summary>
internal sealed partial class CanvasPage(Canvas canvas)
{
    // The number of earlier draw calls that are checked for a place for a graphic. Checking more would cost more time
    // than it saves.
    private const int LongestLookBack = 16;

    private struct Element
    {
        public Graphic Graphic;
        public int Draw;
    }

    private readonly List<Element> _elements = [];
    private readonly List<CanvasDraw> _draws = [];
    private readonly List<int> _indices = [];
    private Vector3[] _positions = [];
    private Color32[] _colors = [];
    private Vector4[] _texCoords = [];
    private Vector4[] _secondTexCoords = [];
    private int _vertexCount;
    private int _build;
    private bool _hasSecondTexCoords;
    private int _seenChanges = -1;
    private int _seenGeneration;
    private RectTransform _space = null!;
    private Matrix _toCanvas;
    private Vector2 _middle;

    /// <summary>The mesh with all graphics of the canvas; each draw call has its own sub-mesh.</summary>
    public Mesh Mesh { get; } = new("Interface") { IsReadable = false };

    public ReadOnlySpan<CanvasDraw> Draws => CollectionsMarshal.AsSpan(_draws);

    /// <summary>How often the draw calls of any canvas have been collected since the program started.</summary>
    public static int BuildCount { get; private set; }

    /// <summary>
    /// How often the vertices of any graphic have been computed for a canvas since the program started.
    /// </summary>
    public static int PlaceCount { get; private set; }

    /// <summary>Updates the layouts, the mesh and the draw calls if anything has changed.</summary>
    public void Refresh()
    {
        canvas.Fit();
        Layouts.Settle();
        Graphic.SettleSizes();
        if (_seenChanges == PageChanges.Count && _seenGeneration == Atlas.Generation)
            return;
        BuildCount++;
        for (var attempt = 0; attempt < 3; attempt++)
        {
            _seenGeneration = Atlas.Generation;
            _seenChanges = PageChanges.Count;
            Build();
            if (_seenGeneration == Atlas.Generation)
                break;
        }
    }

    private void Build()
    {
        _build++;
        _elements.Clear();
        _draws.Clear();
        _vertexCount = 0;
        _hasSecondTexCoords = false;
        _space = canvas.Outermost.RectTransform;
        _toCanvas = _space.WorldToLocal;
        _middle = canvas.ScreenSize / 2;
        var (alpha, clip, isBackdrop) = (1f, Whole, false);
        Inherit(canvas.Transform.Parent, ref alpha, ref clip, ref isBackdrop);
        Visit(canvas.RectTransform, alpha, clip, isBackdrop);
        Fill();
    }

    private Vector4 Whole => new(_space.Rect.XMin, _space.Rect.YMin, _space.Rect.XMax, _space.Rect.YMax);

    private void Visit(Transform at, float alpha, Vector4 clip, bool isBackdrop)
    {
        if (!at.SceneObject.IsLive)
            return;
        if (at is RectTransform rect)
        {
            // A canvas inside this one has its own page.
            if (rect.Canvas is { IsLive: true } other && other != canvas)
                return;
            ApplyGroup(rect, ref alpha, ref isBackdrop);
            if (rect.Graphic is { IsLive: true } graphic && alpha > 0)
                Add(graphic, alpha, clip, isBackdrop);
            ApplyMask(rect, ref clip);
        }
        for (var i = 0; i < at.ChildCount; i++)
            Visit(at[i], alpha, clip, isBackdrop);
    }

    /// <summary>Applies the groups and masks above a canvas that is inside another one.</summary>
    private void Inherit(Transform? at, ref float alpha, ref Vector4 clip, ref bool isBackdrop)
    {
        if (at is null)
            return;
        Inherit(at.Parent, ref alpha, ref clip, ref isBackdrop);
        if (at is not RectTransform rect)
            return;
        ApplyGroup(rect, ref alpha, ref isBackdrop);
        ApplyMask(rect, ref clip);
    }

    private void ApplyGroup(RectTransform rect, ref float alpha, ref bool isBackdrop)
    {
        if (rect.Group is not { IsLive: true } group)
            return;
        alpha = group.IgnoresGroupsAbove ? group.Alpha : alpha * group.Alpha;
        isBackdrop |= group.IsBackdrop && canvas.ActiveCamera is not null;
    }

    private void ApplyMask(RectTransform rect, ref Vector4 clip)
    {
        if (rect.Mask is not { IsLive: true })
            return;
        var inner = rect.RectIn(_space);
        clip = new(MathF.Max(clip.X, inner.XMin), MathF.Max(clip.Y, inner.YMin), MathF.Min(clip.Z, inner.XMax), MathF.Min(clip.W, inner.YMax));
    }

    private void Add(Graphic graphic, float alpha, Vector4 clip, bool isBackdrop)
    {
        if (!graphic.IsMasked)
            clip = Whole;
        if (graphic is MeshGraphic model)
        {
            AddModel(model, alpha, clip, isBackdrop);
            return;
        }

        var matrix = _toCanvas * graphic.RectTransform.LocalToWorld;
        graphic.Refresh(canvas.ScaleFactor * Enlargement(matrix.AxisX));
        var mesh = graphic.Mesh;
        var count = mesh.VertexCount;
        if (count == 0)
            return;
        Place(graphic, mesh, matrix, graphic.Tint * new Color(1, 1, 1, alpha));
        ref readonly var place = ref graphic.Place;
        if (place.Min.X >= clip.Z || place.Max.X <= clip.X || place.Min.Y >= clip.W || place.Max.Y <= clip.Y)
            return;
        // A graphic with a material but no texture uses the texture that is set in the material.
        var texture = graphic.Texture ?? (graphic.Material is null ? Atlas.Texture : null);
        _elements.Add(new Element { Graphic = graphic, Draw = FindDraw(graphic.Material, texture, clip, isBackdrop, place.Min, place.Max) });
    }

    /// <summary>
    /// How much finer letters and pictures are drawn in a graphic that is shown enlarged. It changes in steps, so that
    /// a slight pulse in size doesn't draw them anew.
    /// </summary>
    private static float Enlargement(Vector3 axis) => axis.Length() switch
    {
        < 1.2f => 1,
        < 1.6f => 1.5f,
        < 2.2f => 2,
        < 3.2f => 3,
        _ => 4,
    };

    private void AddModel(MeshGraphic model, float alpha, Vector4 clip, bool isBackdrop)
    {
        if (model.Model is not { } mesh)
            return;
        var rect = model.RectTransform.RectIn(_space);
        var isFirst = _draws.Count == 0 || _draws[^1].Model is not { } before || !IsOneModel(before.RectTransform, model.RectTransform);
        for (var i = 0; i < mesh.SubMeshCount; i++)
        {
            if (model.MaterialOf(i) is not { } material)
                continue;
            _draws.Add(new CanvasDraw
            {
                Material = material, Clip = clip, IsBackdrop = isBackdrop, Model = model, SubMesh = i, StartsModel = isFirst, Alpha = alpha,
                Min = rect.Min, Max = rect.Max,
            });
            isFirst = false;
        }
    }

    /// <summary>
    /// Whether two parts belong to the same model because they are side by side, or one below the other. Such parts
    /// hide each other by their depth.
    /// </summary>
    private static bool IsOneModel(RectTransform before, RectTransform next)
    {
        return HolderOf(before) == HolderOf(next);

        static Transform? HolderOf(RectTransform part)
        {
            while (part.Parent is RectTransform { Graphic: MeshGraphic } above)
                part = above;
            return part.Parent;
        }
    }

    /// <summary>
    /// Finds an earlier draw call with the same material, texture and mask that a graphic can join without ending up
    /// below something it should cover. Otherwise adds a new one.
    /// </summary>
    private int FindDraw(Material? material, Texture? texture, Vector4 clip, bool isBackdrop, Vector2 min, Vector2 max)
    {
        var draws = CollectionsMarshal.AsSpan(_draws);
        for (var i = draws.Length - 1; i >= 0 && i >= draws.Length - LongestLookBack; i--)
        {
            ref var draw = ref draws[i];
            if (draw.IsBackdrop != isBackdrop)
                continue;
            if (draw.Model is null && draw.Material == material && draw.Texture == texture && draw.Clip == clip)
            {
                draw.Min = Vector2.Min(draw.Min, min);
                draw.Max = Vector2.Max(draw.Max, max);
                return i;
            }
            if (draw.Overlaps(min, max))
                break;
        }
        _draws.Add(new CanvasDraw { Material = material, Texture = texture, Clip = clip, IsBackdrop = isBackdrop, Min = min, Max = max });
        return _draws.Count - 1;
    }

    private void Fill()
    {
        Mesh.SetPositions(_positions.AsSpan(0, _vertexCount));
        Mesh.SetColors(_colors.AsSpan(0, _vertexCount));
        Mesh.SetTexCoords(0, _texCoords.AsSpan(0, _vertexCount));
        if (_hasSecondTexCoords)
            Mesh.SetTexCoords(1, _secondTexCoords.AsSpan(0, _vertexCount));
        Mesh.SubMeshCount = _draws.Count;
        for (var draw = 0; draw < _draws.Count; draw++)
        {
            _indices.Clear();
            foreach (ref readonly var element in CollectionsMarshal.AsSpan(_elements))
            {
                if (element.Draw != draw)
                    continue;
                var start = element.Graphic.Place.Start;
                var source = element.Graphic.Mesh.Indices;
                var at = _indices.Count;
                CollectionsMarshal.SetCount(_indices, at + source.Length);
                var target = CollectionsMarshal.AsSpan(_indices)[at..];
                for (var i = 0; i < source.Length; i++)
                    target[i] = source[i] + start;
            }
            Mesh.SetIndices(draw, CollectionsMarshal.AsSpan(_indices));
        }
    }
}
