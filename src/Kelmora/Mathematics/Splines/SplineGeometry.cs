namespace Kelmora.Mathematics;

/// <summary>Lays a flat ribbon along every link of a spline, with a patch where three or more meet.</summary>
public partial class SplineGeometry : Component, SplineBase.IWatcher
{
    public SplineBase? Spline;
    public float Width = 2;

    /// <summary>Moves the ribbon sideways.</summary>
    public float XOffset;

    /// <summary>Whether junctions get a patch of their own.</summary>
    public bool GenerateCentres = true;

    /// <summary>1 makes 11 rows per link.</summary>
    public float VertexDensity = 1;

    /// <summary>Texture coordinates per width along, and across.</summary>
    public Vector2 UVScale = Vector2.One;

    public void NotifyPathingChanged(SplineBase path) => Generate();

    /// <summary>Rebuilds the mesh of this object.</summary>
    public void Generate()
    {
        if (!Spline.IsAlive())
            return;

        using var mesh = new GeoGenerator(Geometry.Instance, normals: true, colors: false, uvs: true);
        new Generator(this, Spline, mesh).Run();
        mesh.PushToMesh(this.RequireMesh("spline"));
    }
}
