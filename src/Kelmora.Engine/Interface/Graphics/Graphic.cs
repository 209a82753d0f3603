using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Base of everything that is seen in a rectangle of the interface, where the pointer can also hit it. Its mesh is
/// filled only after a change of its size, its colour or another setting.
/// </summary>
public abstract partial class Graphic : Component
{
    private readonly GraphicMesh _mesh = new();
    private bool _isDirty = true;
    private Rect _filledRect;
    private float _filledScale;
    private int _filledGeneration;

    [Authored]
    public Color Color { get; set => Change(ref field, value); } = Color.White;

    /// <summary>The material; null for the interface's own.</summary>
    [Authored]
    public Material? Material
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            PageChanges.Count++;
        }
    }

    /// <summary>Whether the pointer can hit the graphic; otherwise it hits what lies behind.</summary>
    [Authored]
    public bool IsHitTarget
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            PageChanges.Count++;
        }
    } = true;

    /// <summary>
    /// Whether a hit target can be hit at this pixel of the screen. Where it can't, the pointer hits what lies behind.
    /// </summary>
    public virtual bool TakesHit(Vector2 screen) => true;

    /// <summary>
    /// Whether the mouse can press this pixel at once when something has vanished that lay before it. Otherwise such a
    /// press was meant for what has vanished, and does nothing.
    /// </summary>
    public virtual bool TakesLatePress(Vector2 screen) => false;

    /// <summary>Whether masks above hide the parts of the graphic outside them.</summary>
    [Authored]
    public bool IsMasked
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            PageChanges.Count++;
        }
    } = true;

    /// <summary>Multiplies the colours of the mesh without filling it again, for control states and fades.</summary>
    public Color Tint
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            PageChanges.Count++;
        }
    } = Color.White;

    public RectTransform RectTransform => (RectTransform)Transform;

    /// <summary>The canvas that shows the graphic, or null.</summary>
    public Canvas? Canvas => GetAbove<Canvas>();

    /// <summary>The product of the alpha of all groups around the graphic.</summary>
    public float InheritedAlpha => CanvasGroup.AlphaAbove(Transform);

    /// <summary>The texture that the mesh's texture coordinates refer to; null for plain white.</summary>
    public virtual Texture? Texture => null;

    /// <summary>The mesh of the graphic, filled anew if anything has changed.</summary>
    public GraphicMesh Mesh
    {
        get
        {
            Refresh();
            return _mesh;
        }
    }

    /// <summary>The number of screen pixels per unit, for graphics that align their shapes to pixels.</summary>
    public float PixelScale { get; private set; } = 1;

    /// <summary>Rises each time the mesh is filled, which removes all changes that other code has made in it.</summary>
    public int FillNumber { get; private set; }

    internal GraphicPlace Place;

    internal virtual PixelAlignment Alignment => PixelAlignment.None;

    /// <summary>How often the mesh of any graphic has been filled since the program started.</summary>
    public static int FillCount { get; private set; }

    /// <summary>Has the mesh filled again before it is next drawn or read.</summary>
    public void MarkMesh()
    {
        _isDirty = true;
        PageChanges.Count++;
    }

    /// <summary>
    /// Call this after changing the content of <see cref="Mesh"/>, so that the change is drawn. It lasts until the mesh
    /// is filled again.
    /// </summary>
    public void MarkWritten()
    {
        Place.IsWritten = true;
        PageChanges.Count++;
    }

    /// <summary>Adds the vertices and triangles of the graphic to an empty mesh.</summary>
    protected abstract void FillMesh(GraphicMesh mesh);

    /// <summary>Fills the mesh again if anything has changed. Returns true when it was filled.</summary>
    internal bool Refresh(float? pixelScale = null)
    {
        if (pixelScale is { } scale)
            PixelScale = scale;
        else if (_filledScale == 0)
            PixelScale = Canvas?.ScaleFactor ?? 1;
        var rect = RectTransform.Rect;
        if (!_isDirty && _filledScale == PixelScale && _filledGeneration == Atlas.Generation && _filledRect == rect)
            return false;
        FollowSize(rect.Size * PixelScale);
        _filledRect = rect;
        _filledScale = PixelScale;
        FillCount++;
        FillNumber++;
        // Filling the mesh may begin a new generation of the atlas, which makes the texture coordinates added before it
        // invalid.
        for (var attempt = 0; attempt < 3; attempt++)
        {
            _isDirty = false;
            _filledGeneration = Atlas.Generation;
            _mesh.Clear();
            try
            {
                FillMesh(_mesh);
            }
            catch (Exception error)
            {
                // An error in one graphic must not hide the rest of the page.
                Log.Exception(error, this);
                _mesh.Clear();
            }
            if (_filledGeneration == Atlas.Generation)
                break;
        }
        Place.IsWritten = true;
        return true;
    }

    /// <summary>Sets a field on which the mesh depends, and has the mesh filled again if the value is new.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkMesh();
    }

    protected override void OnEnable() => PageChanges.Count++;
    protected override void OnDisable() => PageChanges.Count++;

    /// <summary>Has the layout above computed again, because the graphic needs another size.</summary>
    protected void MarkLayout()
    {
        if (SceneObject is not null)
            Layouts.MarkAbove(Transform);
    }
}
