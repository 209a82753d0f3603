using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>Shows a 3D model within the interface. Graphics that come later in the order cover it.</summary>
public class MeshGraphic : Graphic
{
    [Authored]
    public Mesh? Model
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

    /// <summary>The material for each part of the mesh. Parts without one are not drawn.</summary>
    public readonly List<Material?> Materials = [];

    /// <summary>The material for a part of the mesh, or null to leave the part out.</summary>
    protected internal virtual Material? MaterialOf(int part) =>
        part < Materials.Count ? Materials[part] : Materials.Count == 0 ? Material : null;

    protected override void FillMesh(GraphicMesh mesh) { }
}
