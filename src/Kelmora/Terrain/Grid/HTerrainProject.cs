using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>Lays a mesh onto the ground, for tools.</summary>
public sealed class HTerrainProject : Component
{
    public MeshFilter? Filter;
    public HTerrainData? Terrain;

    /// <summary>How far above the ground the mesh comes to lie, in metres.</summary>
    public float HeightOffset = 0.1f;

    public void Generate()
    {
        if (Filter?.Mesh is not { } mesh || !Terrain.IsAlive())
            return;

        var positions = mesh.Positions.ToArray();
        foreach (ref var position in positions.AsSpan())
        {
            var place = Filter.Transform.PointToWorld(position);
            place.Y = Terrain.GetHeightAt(place) + HeightOffset;
            position = Filter.Transform.PointToLocal(place);
        }

        mesh.SetPositions(positions);
    }
}
