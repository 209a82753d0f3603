using Kelmora.Engine.Graphics;

namespace Kelmora.Mathematics;

partial class InstancedMesh
{
    /// <summary>A part of a template that is drawn by one call: a sub-mesh with its material.</summary>
    public class MeshData(Mesh mesh, int submeshId, Material material, in Matrix transform)
    {
        public readonly Mesh Mesh = mesh;
        public readonly int SubmeshId = submeshId;
        public readonly Material Material = material;

        /// <summary>The placement of the part relative to the template's root.</summary>
        public readonly Matrix Transform = transform;

        public readonly bool TransformIsIdentity = transform == Matrix.Identity;
        public bool CastShadows;
        public bool ReceiveShadows;

        internal Shadows Shadows =>
            (CastShadows ? Shadows.Cast : Shadows.None) | (ReceiveShadows ? Shadows.Receive : Shadows.None);
    }

    /// <summary>All parts of a template that are drawn.</summary>
    public class ModelData : List<MeshData>;
}
