using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>
/// Hides what other parts have in the same place, such as hair under a hat. Belongs on the mesh of a part, or below it.
/// </summary>
public sealed class CustomizableMask : Component
{
    public enum Shapes { Box = 0, Sphere = 1 }

    public Item[] Items = [];

    /// <param name="Size">Half the size of a box, or the radius of a sphere, along each axis.</param>
    public readonly record struct Item(Shapes Shape, Vector3 Center, Vector3 Size);

    /// <summary>The matrix from the mask's own space to that of the part's mesh.</summary>
    public Matrix GetMappingMatrix()
    {
        if (GetAbove<SkinnedMeshRenderer>() is not { Mesh: { BindPoses.Length: > 0 } mesh } renderer)
            return Matrix.Identity;
        var root = renderer.RootBone ?? renderer.Transform;
        return mesh.BindPoses[0].Inverse * root.WorldToLocal * Transform.LocalToWorld;
    }
}
