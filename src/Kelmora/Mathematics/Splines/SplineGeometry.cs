namespace Kelmora.Mathematics;

/// <summary>Builds a flat ribbon along every link of a spline, with a patch where three or more links meet.</summary>
public partial class SplineGeometry : Component, SplineBase.IWatcher
{
    public SplineBase? Spline;
    public float Width = 2;

    /// <summary>How far the ribbon is moved sideways.</summary>
    public float XOffset;

    /// <summary>Whether junctions get a patch of their own.</summary>
    public bool GenerateCentres = true;

    /// <summary>How finely each link is divided; 1 gives 11 pieces.</summary>
    public float VertexDensity = 1;

    /// <summary>How often the texture repeats: along the ribbon for each of its widths, and across it.</summary>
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
