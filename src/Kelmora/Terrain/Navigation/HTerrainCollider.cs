using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>
/// Makes a mesh of the ground of certain kinds, by default of what can be walked on, for the collider and the mesh filter
/// beside it. It is made when somebody asks, as tools do; in play it stays as it is.
/// </summary>
public sealed partial class HTerrainCollider : Component, ITerrainChangedListener
{
    private HTerrainSystem? terrain;

    public HTerrainVisuals? TerrainVisuals;

    /// <summary>Which ground belongs to it.</summary>
    public TerrainType.Flags Flags = TerrainType.Flags.Ground;

    /// <summary>All other ground instead.</summary>
    public bool Invert;

    /// <summary>How far it reaches from its last cells towards the next ones: 1 is all the way.</summary>
    public float Interpolation = 0.5f;

    /// <summary>Leaves out islands up to this part of the land.</summary>
    public float AreaFilter;

    private Mesh? mesh;
    private bool dirty = true;

    public Mesh? Mesh => mesh;

    /// <summary>Whether the terrain changed since the mesh was made.</summary>
    public bool IsDirty => dirty;

    public void NotifyChange() => dirty = true;

    /// <summary>Makes the mesh anew, unless there is no ground to make it of.</summary>
    public void Rebuild()
    {
        Bind(TerrainVisuals?.Terrain);
        if (terrain is not { IsLoaded: true })
            return;
        var job = new GenerateMeshJob(terrain, Flags, Invert, Interpolation);
        if (AreaFilter > 0)
            job.KeepAreas((int)(AreaFilter * terrain.Width * terrain.Height));
        job.Execute();

        var filter = Get<MeshFilter>();
        var collider = Get<MeshCollider>();
        mesh ??= filter?.Mesh ?? collider?.Mesh ?? new("TerrainCollision");
        mesh.Clear();
        mesh.SetPositions(job.Positions);
        mesh.SetIndices(0, job.Indices);
        filter?.Mesh = mesh;
        collider?.Mesh = mesh;
        dirty = false;
    }

    protected override void OnDisable() => Bind(null);

    private void Bind(HTerrainSystem? to)
    {
        if (ReferenceEquals(terrain, to))
            return;
        if (terrain.IsAlive())
            terrain.RegisterChangeListener(this, false);
        terrain = to;
        to?.RegisterChangeListener(this, true);
        dirty = true;
    }
}
