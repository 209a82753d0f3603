using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>
/// Makes a mesh of the ground of certain kinds, by default of what can be walked on, for the collider and the mesh filter
/// beside it. Tools ask for it to be made; in play it stays as it is.
/// </summary>
public sealed partial class HTerrainCollider : Component, ITerrainChangedListener
{
    private HTerrainSystem? _terrain;

    public HTerrainVisuals? TerrainVisuals;

    /// <summary>The kinds of ground that the mesh covers.</summary>
    public TerrainType.Flags Flags = TerrainType.Flags.Ground;

    /// <summary>True to cover all other ground instead.</summary>
    public bool Invert;

    /// <summary>How far the mesh reaches from its last cells toward the next ones: 1 is all the way.</summary>
    public float Interpolation = 0.5f;

    /// <summary>Islands up to this share of the land are left out.</summary>
    public float AreaFilter;

    private Mesh? _mesh;
    private bool _dirty = true;

    public Mesh? Mesh => _mesh;

    /// <summary>True when the terrain has changed since the mesh was made.</summary>
    public bool IsDirty => _dirty;

    public void NotifyChange() => _dirty = true;

    /// <summary>Makes the mesh anew, unless the terrain is not loaded.</summary>
    public void Rebuild()
    {
        Bind(TerrainVisuals?.Terrain);
        if (_terrain is not { IsLoaded: true })
            return;
        var job = new GenerateMeshJob(_terrain, Flags, Invert, Interpolation);
        if (AreaFilter > 0)
            job.KeepAreas((int)(AreaFilter * _terrain.Width * _terrain.Height));
        job.Execute();

        var filter = Get<MeshFilter>();
        var collider = Get<MeshCollider>();
        _mesh ??= filter?.Mesh ?? collider?.Mesh ?? new("TerrainCollision");
        _mesh.Clear();
        _mesh.SetPositions(job.Positions);
        _mesh.SetIndices(0, job.Indices);
        filter?.Mesh = _mesh;
        collider?.Mesh = _mesh;
        _dirty = false;
    }

    protected override void OnDisable() => Bind(null);

    private void Bind(HTerrainSystem? to)
    {
        if (ReferenceEquals(_terrain, to))
            return;
        if (_terrain.IsAlive())
            _terrain.RegisterChangeListener(this, false);
        _terrain = to;
        to?.RegisterChangeListener(this, true);
        _dirty = true;
    }
}
