using Kelmora.Engine.Graphics;

namespace Kelmora.Mathematics;

partial class InstancedMesh
{
    /// <summary>One drawable part of a baked template.</summary>
    public class MeshData(Mesh mesh, int submeshId, Material material, in Matrix transform)
    {
        public readonly Mesh Mesh = mesh;
        public readonly int SubmeshId = submeshId;
        public readonly Material Material = material;

        /// <summary>Relative to the template's root.</summary>
        public readonly Matrix Transform = transform;

        public readonly bool TransformIsIdentity = transform == Matrix.Identity;
        public bool CastShadows;
        public bool ReceiveShadows;

        internal Shadows Shadows =>
            (CastShadows ? Shadows.Cast : Shadows.None) | (ReceiveShadows ? Shadows.Receive : Shadows.None);
    }

    /// <summary>A baked template.</summary>
    public class ModelData : List<MeshData>;
}
