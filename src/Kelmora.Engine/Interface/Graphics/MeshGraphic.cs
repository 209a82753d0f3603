using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>Shows a mesh with materials of its own within the order of the interface.</summary>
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

    /// <summary>One for each part of the mesh; parts beyond the last are not drawn.</summary>
    public readonly List<Material?> Materials = [];

    /// <summary>What a part is drawn with, or none.</summary>
    protected internal virtual Material? MaterialOf(int part) =>
        part < Materials.Count ? Materials[part] : Materials.Count == 0 ? Material : null;

    protected override void FillMesh(GraphicMesh mesh) { }
}
