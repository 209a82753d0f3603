using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Something that shows in a rectangle and can be hit there. It fills a mesh in its own space when its size, its
/// colour or a setting changed, and at no other time.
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

    /// <summary>What it is drawn with; the interface's own material until it is set.</summary>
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

    /// <summary>Whether the pointer meets it or goes through.</summary>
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

    /// <summary>Whether the pointer meets a hit target here, too. What it leaves goes to what lies behind.</summary>
    public virtual bool TakesHit(Vector2 screen) => true;

    /// <summary>Whether masks above cut it off.</summary>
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

    /// <summary>Multiplies the finished colours without filling the mesh again; for states and fades.</summary>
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

    /// <summary>The canvas that shows it, or none.</summary>
    public Canvas? Canvas => GetAbove<Canvas>();

    /// <summary>The alpha of all groups around it.</summary>
    public float InheritedAlpha => CanvasGroup.AlphaAbove(Transform);

    /// <summary>What the texture coordinates mean; none is plain white.</summary>
    public virtual Texture? Texture => null;

    /// <summary>What it draws, up to date.</summary>
    public GraphicMesh Mesh
    {
        get
        {
            Refresh();
            return _mesh;
        }
    }

    /// <summary>How many pixels of the screen a unit covers, for whoever wants to meet them exactly.</summary>
    public float PixelScale { get; private set; } = 1;

    /// <summary>Grows when the mesh is filled again: whatever was written into it is gone then.</summary>
    public int FillNumber { get; private set; }

    internal GraphicPlace Place;

    internal virtual PixelAlignment Alignment => PixelAlignment.None;

    /// <summary>How often meshes were filled since the program started.</summary>
    public static int FillCount { get; private set; }

    /// <summary>Has the mesh filled again before it is next drawn or read.</summary>
    public void MarkMesh()
    {
        _isDirty = true;
        PageChanges.Count++;
    }

    /// <summary>Has what was written into <see cref="Mesh"/> drawn; it stays until the graphic itself changes.</summary>
    public void MarkWritten()
    {
        Place.IsWritten = true;
        PageChanges.Count++;
    }

    /// <summary>Puts vertices and triangles into the empty mesh.</summary>
    protected abstract void FillMesh(GraphicMesh mesh);

    /// <summary>Brings the mesh up to date; true when it was filled.</summary>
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
        // Filling may itself start a new generation of the atlas, which leaves the first half of the mesh behind.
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
                // The rest of the page still shows.
                Log.Exception(error, this);
                _mesh.Clear();
            }
            if (_filledGeneration == Atlas.Generation)
                break;
        }
        Place.IsWritten = true;
        return true;
    }

    /// <summary>Sets what the mesh depends on.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkMesh();
    }

    protected override void OnEnable() => PageChanges.Count++;
    protected override void OnDisable() => PageChanges.Count++;

    /// <summary>Has the layout above ask anew how much room this needs.</summary>
    protected void MarkLayout()
    {
        if (SceneObject is not null)
            Layouts.MarkAbove(Transform);
    }
}
