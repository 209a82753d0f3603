using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

partial class AnimationBundeGatherer
{
    /// <summary>
    /// Every vertex at every moment, and the stiff pieces found in them. Once fitted, the first moment's places are those
    /// within the pieces.
    /// </summary>
    public struct MeshData : IDisposable
    {
        private static readonly List<Vector3> Points = [];
        private static readonly List<Vector4> Directions = [];

        public record struct CountsData(int BoneCount, int VertexCount, int FrameCount);

        /// <summary>The moments of a clip, the last one excluded.</summary>
        public record struct ClipData(int From, int To, bool Wrap);

        public NativeArray<CountsData> Counts;
        public Bounds Bounds;
        public NativeArray<ClipData> ClipRanges;

        /// <summary>Moment after moment.</summary>
        public NativeArray<Vector3> Positions;
        public NativeArray<Vector3> Normals;
        public NativeArray<Vector4> Tangents;

        /// <summary>The one piece that each vertex belongs to.</summary>
        public NativeArray<int> BoneBindings;

        /// <summary>Moment after moment.</summary>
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

        /// <summary>Notes where a mesh is at a moment.</summary>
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
