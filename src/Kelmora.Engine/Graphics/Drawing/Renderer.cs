namespace Kelmora.Engine.Graphics;

/// <summary>Base of components that draw a mesh while they are live, with one material for each sub-mesh.</summary>
public abstract class Renderer : Component
{
    internal static readonly List<Renderer> Live = [];

    /// <summary>All live renderers, in no particular order.</summary>
    public static IReadOnlyList<Renderer> All => Live;

    public bool CastShadows = true;
    public bool ReceiveShadows = true;

    [Authored] private Material?[] _materials = [];
    [Authored] private PropertySet? _properties;
    private int _slot;
    private int _boundsVersion;
    private Bounds _meshBounds;
    private Bounds _bounds;

    /// <summary>The box around the drawn mesh in the world.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>The material of each sub-mesh. A sub-mesh without one is not drawn.</summary>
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

    /// <summary>The values that this renderer overrides in its materials, or null.</summary>
    public PropertySet? Properties => _properties is { IsEmpty: false } ? _properties : null;

    /// <summary>Takes over a copy of a set of values that override those of the materials; null removes them.</summary>
    public void SetProperties(PropertySet? properties)
    {
        if (properties is null)
            _properties?.Clear();
        else
            (_properties ??= new()).CopyFrom(properties);
    }

    internal abstract Mesh? DrawnMesh { get; }

    internal virtual ref readonly Matrix DrawnPlace => ref Transform.LocalToWorld;

    /// <summary>
    /// The box around the mesh in the world. It is kept until the object or the mesh changes, because the land has
    /// thousands of objects, and each view checks all of them.
    /// </summary>
    internal virtual Bounds DrawnBounds(Mesh mesh)
    {
        ref readonly var place = ref Transform.LocalToWorld;
        var ownBounds = mesh.Bounds;
        if (_boundsVersion != Transform.MatrixVersion || _meshBounds != ownBounds)
        {
            _boundsVersion = Transform.MatrixVersion;
            _meshBounds = ownBounds;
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
