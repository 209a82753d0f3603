using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

partial class AnimationBundeGatherer
{
    /// <summary>
    /// The positions of all vertices in all frames, and the bones that were found for them. After the fitting, the positions of
    /// the first frame are relative to the bones.
    /// </summary>
    public struct MeshData : IDisposable
    {
        private static readonly List<Vector3> Points = [];
        private static readonly List<Vector4> Directions = [];

        public record struct CountsData(int BoneCount, int VertexCount, int FrameCount);

        /// <summary>The frames of a clip, from the first to the one after the last.</summary>
        public record struct ClipData(int From, int To, bool Wrap);

        public NativeArray<CountsData> Counts;
        public Bounds Bounds;
        public NativeArray<ClipData> ClipRanges;

        /// <summary>The positions of all vertices, frame after frame.</summary>
        public NativeArray<Vector3> Positions;
        public NativeArray<Vector3> Normals;
        public NativeArray<Vector4> Tangents;

        /// <summary>The index of the bone of each vertex.</summary>
        public NativeArray<int> BoneBindings;

        /// <summary>The transforms of all bones, frame after frame.</summary>
        public NativeArray<RigidTransform> BoneTransforms;
        public NativeArray<Vector3> BoneCentroids;

        public MeshData(int boneCount, int vertexCount, int frameCount, int clipCount)
        {
            Counts = new(1) { [0] = new(boneCount, vertexCount, frameCount) };
            ClipRanges = new(clipCount);
            Positions = new(vertexCount * frameCount);
            Normals = new(vertexCount * frameCount);
            Tangents = new(vertexCount * frameCount);
            BoneBindings = new(vertexCount);
            BoneTransforms = new(boneCount * frameCount);
            BoneCentroids = new(boneCount);
            for (var v = 0; v < vertexCount && boneCount > 0; v++)
                BoneBindings[v] = v % boneCount;
            BoneTransforms.AsSpan().Fill(RigidTransform.Identity);
        }

        public void Dispose()
        {
            Counts.Dispose();
            ClipRanges.Dispose();
            Positions.Dispose();
            Normals.Dispose();
            Tangents.Dispose();
            BoneBindings.Dispose();
            BoneTransforms.Dispose();
            BoneCentroids.Dispose();
        }

        /// <summary>Stores the vertices of a mesh for a frame.</summary>
        public readonly void Capture(int frame, int firstVertex, Mesh mesh, in Matrix transform)
        {
            var first = frame * Counts[0].VertexCount + firstVertex;
            mesh.GetPositions(Points);
            for (var i = 0; i < Points.Count; i++)
                Positions[first + i] = transform.Point(Points[i]);
            mesh.GetNormals(Points);
            for (var i = 0; i < Points.Count; i++)
                Normals[first + i] = transform.Direction(Points[i]);
            mesh.GetTangents(Directions);
            for (var i = 0; i < Directions.Count; i++)
                Tangents[first + i] = new(transform.Direction(Directions[i].AsVector3()), Directions[i].W);
        }
    }
}
