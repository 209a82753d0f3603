namespace Kelmora.Engine.Graphics;

/// <summary>Something on an object that is drawn while it is live: a mesh with a material for each of its sub-meshes.</summary>
public abstract class Renderer : Component
{
    internal static readonly List<Renderer> Live = [];

    /// <summary>All there are, in no order.</summary>
    public static IReadOnlyList<Renderer> All => Live;

    public bool CastShadows = true;
    public bool ReceiveShadows = true;

    [Authored] private Material?[] _materials = [];
    [Authored] private PropertySet? _properties;
    private int _slot;
    private int _boundsVersion;
    private Bounds _meshBounds;
    private Bounds _bounds;

    /// <summary>The box around it in the world.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>One for each sub-mesh; a sub-mesh without one is not drawn.</summary>
    public ReadOnlySpan<Material?> Materials
    {
        get => _materials;
        set => _materials = value.ToArray();
    }

    /// <summary>The first material.</summary>
    public Material? Material
    {
        get => _materials.Length > 0 ? _materials[0] : null;
        set
        {
            if (_materials.Length == 0)
                _materials = new Material?[1];
            _materials[0] = value;
        }
    }

    /// <summary>What this one overrides of its materials, or none.</summary>
    public PropertySet? Properties => _properties is { IsEmpty: false } ? _properties : null;

    /// <summary>Copies the set, so that one set may serve many; none clears it.</summary>
    public void SetProperties(PropertySet? properties)
    {
        if (properties is null)
            _properties?.Clear();
        else
            (_properties ??= new()).CopyFrom(properties);
    }

    internal abstract Mesh? DrawnMesh { get; }

    internal virtual ref readonly Matrix DrawnPlace => ref Transform.LocalToWorld;

    /// <summary>Kept while neither moves: the land has thousands of things, and each view asks for all of them.</summary>
    internal virtual Bounds DrawnBounds(Mesh mesh)
    {
        ref readonly var place = ref Transform.LocalToWorld;
        var ownBounds = mesh.Bounds;
        if (_boundsVersion != Transform.MatrixVersion || _meshBounds != ownBounds)
        {
            (_boundsVersion, _meshBounds) = (Transform.MatrixVersion, ownBounds);
            _bounds = ownBounds.Transformed(place);
        }
        return _bounds;
    }

    protected override void OnEnable()
    {
        _slot = Live.Count;
        Live.Add(this);
    }

    protected override void OnDisable()
    {
        var last = Live[^1];
        Live[_slot] = last;
        last._slot = _slot;
        Live.RemoveAt(Live.Count - 1);
    }
}
