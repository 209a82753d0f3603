using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>Sits on the mesh of a part, or below it, and hides what other parts have there: hair under a hat.</summary>
public sealed class CustomizableMask : Component
{
    public enum Shapes { Box = 0, Sphere = 1 }

    public Item[] Items = [];

    /// <param name="Size">Half the extent of a box, or the radius of a sphere, along each axis.</param>
    public readonly record struct Item(Shapes Shape, Vector3 Center, Vector3 Size);

    /// <summary>From the mask's own space into that of the part's mesh.</summary>
    public Matrix GetMappingMatrix()
    {
        if (GetAbove<SkinnedMeshRenderer>() is not { Mesh: { BindPoses.Length: > 0 } mesh } renderer)
            return Matrix.Identity;
        var root = renderer.RootBone ?? renderer.Transform;
        return mesh.BindPoses[0].Inverse * root.WorldToLocal * Transform.LocalToWorld;
    }
}
