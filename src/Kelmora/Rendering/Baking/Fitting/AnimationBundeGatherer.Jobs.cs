/*
 * Fits rigid bones to vertices whose positions are given for each frame. TransformUpdateJob
 * derives the bone transforms from the bindings and WeightUpdateJob the bindings from the
 * transforms, so each builds on the other's result, while BoneReassignJob gives a nearly empty
 * bone new vertices. Their arrays are laid out frame by frame, at frame * count + item, and frame
 * 0 is the pose that the transforms start from. BoneReassignJob needs the BindingErrors that
 * WeightUpdateJob writes. BoneFinalizeJob belongs after the fitting, because it replaces the
 * positions of frame 0 with ones relative to the bones.
 */
using System.Threading;

namespace Kelmora.Rendering;

partial class AnimationBundeGatherer
{
    /// <summary>Fits the movement of each bone to its vertices. One batch is one bone.</summary>
    public struct TransformUpdateJob : IJobBatch
    {
        public NativeArray<MeshData.CountsData> Counts;
        public NativeArray<Vector3> Positions;
        public NativeArray<int> BoneBindings;
        public NativeArray<RigidTransform> BoneTransforms;

        public readonly void Execute(int start, int count)
        {
            var (boneCount, vertexCount, frameCount) = Counts[0];
            // The bone is taken from start alone, so a batch must not reach into the next bone.
            // With 10 frames, the batch from 20 to 29 is bone 2, and item 23 is its frame 3.
            var bone = start / frameCount;
            var members = new List<int>();
            for (var v = 0; v < vertexCount; v++)
                if (BoneBindings[v] == bone)
                    members.Add(v);
            var (reference, points) = (new Vector3[members.Count], new Vector3[members.Count]);
            for (var i = 0; i < members.Count; i++)
                reference[i] = Positions[members[i]];
            for (var item = start; item < start + count; item++)
            {
                var frame = item % frameCount;
                for (var i = 0; i < members.Count; i++)
                    points[i] = Positions[frame * vertexCount + members[i]];
                // The transform carries the vertices from frame 0 to this frame. A bone without
                // vertices has nothing to fit and gets the identity.
                BoneTransforms[frame * boneCount + bone] = members.Count == 0 ? RigidTransform.Identity : SSDRUtil.Kabsch(reference, points);
            }
        }
    }

    /// <summary>Assigns each vertex to the bone that moves most like it.</summary>
    public struct WeightUpdateJob : IJobBatch
    {
        public NativeArray<MeshData.CountsData> Counts;
        public NativeArray<Vector3> Positions;
        public NativeArray<int> BoneBindings;
        public NativeArray<float> BindingErrors;

        /// <summary>The number of vertices that changed their bone.</summary>
        public int[]? Changes;
        public NativeArray<RigidTransform> BoneTransforms;

        public readonly void Execute(int start, int count)
        {
            var changes = 0;
            for (var v = start; v < start + count; v++)
            {
                var (bone, error) = ComputeBestBone(v);
                if (bone != BoneBindings[v])
                {
                    BoneBindings[v] = bone;
                    changes++;
                }
                if (BindingErrors.IsCreated)
                    BindingErrors[v] = error;
            }
            // Each batch writes only to its own vertices, but all share this counter. Counting
            // locally and adding once keeps the total right when batches run at the same time.
            if (Changes is not null)
                Interlocked.Add(ref Changes[0], changes);
        }

        /// <summary>The position relative to a bone that fits all frames of a vertex best.</summary>
        public readonly Vector3 ComputeIdealRefPosition(int vertex, int bone)
        {
            // Carries the vertex back through the bone in each frame and takes the mean. Rigid
            // transforms keep distances, so the mean gives the smallest sum of squared errors: for
            // 1 and 3 along an axis it is 2, with an error of 1 + 1.
            var (boneCount, vertexCount, frameCount) = Counts[0];
            var sum = default(Vector3);
            for (var f = 0; f < frameCount; f++)
                sum += BoneTransforms[f * boneCount + bone].ApplyInverse(Positions[f * vertexCount + vertex]);
            return frameCount == 0 ? default : sum / frameCount;
        }

        public readonly (int Bone, float Error) ComputeBestBone(int vertex)
        {
            var (boneCount, vertexCount, frameCount) = Counts[0];
            var (best, least) = (0, float.MaxValue);
            for (var bone = 0; bone < boneCount; bone++)
            {
                var reference = ComputeIdealRefPosition(vertex, bone);
                var error = 0f;
                // The sum can only grow, so a bone is given up once it is worse than the best so
                // far. On a tie the lower index stays. An error that is not a number ends the loop
                // and is not chosen; if no bone does better, the result is bone 0 with
                // float.MaxValue.
                for (var f = 0; f < frameCount && error <= least; f++)
                    error += Vector3.DistanceSquared(BoneTransforms[f * boneCount + bone].Apply(reference), Positions[f * vertexCount + vertex]);
                if (error < least)
                    (best, least) = (bone, error);
            }
            return (best, least);
        }
    }

    /// <summary>Moves a bone with hardly any vertices to where the fit is worst.</summary>
    public struct BoneReassignJob : IJob
    {
        /// <summary>
        /// A bone with up to Few vertices may be moved. It then gets the worst vertex and up to 4
        /// companions; with all 5 it is above the limit, and the next run does not pick it again
        /// for having too few.
        /// </summary>
        private const int Few = 3, Companions = 4;

        public NativeArray<MeshData.CountsData> Counts;
        public NativeArray<Vector3> Positions;
        public NativeArray<int> BoneBindings;
        public NativeArray<float> BindingErrors;
        public NativeArray<RigidTransform> BoneTransforms;

        private record struct VertError(int VertexId, float Error);

        public readonly void Execute()
        {
            var (boneCount, vertexCount, frameCount) = Counts[0];
            var members = new int[boneCount];
            var worst = 0;
            for (var v = 0; v < vertexCount; v++)
            {
                members[BoneBindings[v]]++;
                if (BindingErrors[v] > BindingErrors[worst])
                    worst = v;
            }
            // Only the first such bone is moved in a run, since the errors don't reflect the new
            // bindings until WeightUpdateJob has run again.
            var bone = Array.FindIndex(members, static count => count <= Few);
            if (bone < 0)
                return;
            // The old movement must go before the remaining vertices choose again, as
            // ComputeBestBone still tries this bone too. A vertex that stands still may therefore
            // stay with it. The identity remains after this job, until TransformUpdateJob fits the
            // bone to its new vertices.
            for (var f = 0; f < frameCount; f++)
                BoneTransforms[f * boneCount + bone] = RigidTransform.Identity;
            var weights = new WeightUpdateJob { Counts = Counts, Positions = Positions, BoneBindings = BoneBindings, BoneTransforms = BoneTransforms };
            for (var v = 0; v < vertexCount; v++)
                if (BoneBindings[v] == bone)
                    BoneBindings[v] = weights.ComputeBestBone(v).Bone;

            // This comes after the old vertices have chosen, otherwise the worst vertex would be
            // sent away again with them.
            BoneBindings[worst] = bone;
            foreach (var companion in FindCompanions(worst))
                if (companion.VertexId >= 0)
                    BoneBindings[companion.VertexId] = bone;
        }

        /// <summary>Finds the vertices that stay nearest to a vertex, relative to their distance in the first frame.</summary>
        private readonly VertError[] FindCompanions(int vertex)
        {
            var (_, vertexCount, frameCount) = Counts[0];
            var kept = new VertError[Companions];
            // Empty places hold the largest error, so a finite score goes before them, and the id
            // -1 lets Execute skip those that stay empty.
            Array.Fill(kept, new(-1, float.MaxValue));
            for (var v = 0; v < vertexCount; v++)
            {
                if (v == vertex)
                    continue;
                var first = Vector3.DistanceSquared(Positions[vertex], Positions[v]);
                var score = 0f;
                // Two vertices in the same place belong together.
                for (var f = 1; f < frameCount && first > 0 && score <= kept[^1].Error; f++)
                    score += Vector3.DistanceSquared(Positions[vertex], Positions[f * vertexCount + v]) / first;
                var place = Array.FindIndex(kept, other => score <= other.Error);
                if (place < 0)
                    continue;
                // Keeps the scores in ascending order and drops the last: 5 put into 1, 4, 6, 9
                // gives 1, 4, 5, 6.
                Array.Copy(kept, place, kept, place + 1, Companions - place - 1);
                kept[place] = new(v, score);
            }
            return kept;
        }
    }

    /// <summary>Computes the box around all vertices in each frame.</summary>
    public struct ComputeFrameBounds : IJobBatch
    {
        public NativeArray<MeshData.CountsData> Counts;
        public NativeArray<Vector3> Positions;
        public NativeArray<Vector3> FrameMin;
        public NativeArray<Vector3> FrameMax;

        public readonly void Execute(int start, int count)
        {
            var vertexCount = Counts[0].VertexCount;
            for (var f = start; f < start + count; f++)
            {
                // Starts inside out, so that the first number on an axis replaces both ends. An
                // axis without a number keeps its minimum above its maximum.
                Vector3 min = new(float.MaxValue), max = new(-float.MaxValue);
                for (var v = 0; v < vertexCount; v++)
                {
                    var at = Positions[f * vertexCount + v];
                    // Components that are not numbers are ignored.
                    for (var axis = 0; axis < 3; axis++)
                    {
                        if (at[axis] < min[axis])
                            min[axis] = at[axis];
                        if (at[axis] > max[axis])
                            max[axis] = at[axis];
                    }
                }
                (FrameMin[f], FrameMax[f]) = (min, max);
            }
        }
    }

    /// <summary>
    /// Moves the centre of each bone to the middle of its vertices, and makes the vertices relative to the bone.
    /// </summary>
    public struct BoneFinalizeJob : IJobBatch
    {
        public NativeArray<MeshData.CountsData> Counts;
        public NativeArray<Vector3> Positions;
        public NativeArray<int> BoneBindings;
        public NativeArray<RigidTransform> BoneTransforms;
        public NativeArray<Vector3> BoneCentroids;

        /// <summary>
        /// A batch may span several bones. Each bone changes only its own vertices and its own
        /// transforms, so the order of the bones does not matter.
        /// </summary>
        public readonly void Execute(int start, int count)
        {
            for (var bone = start; bone < start + count; bone++)
                Finalise(bone);
        }

        private readonly void Finalise(int bone)
        {
            var (boneCount, vertexCount, frameCount) = Counts[0];
            var (sum, members) = (default(Vector3), 0);
            for (var v = 0; v < vertexCount; v++)
                if (BoneBindings[v] == bone)
                {
                    sum += Positions[v];
                    members++;
                }
            var centre = members == 0 ? default : sum / members;
            BoneCentroids[bone] = centre;
            for (var v = 0; v < vertexCount; v++)
                if (BoneBindings[v] == bone)
                    Positions[v] -= centre;

            // Starting from the identity gives the first frame the form with W at 0 or above.
            var last = Quaternion.Identity;
            for (var f = 0; f < frameCount; f++)
            {
                ref var transform = ref BoneTransforms.AsSpan()[f * boneCount + bone];
                var turn = Quaternion.Normalize(transform.Rotation);
                // A rotation has two forms. The one near that of the last frame is used, so that the two can be blended.
                last = Quaternion.Dot(turn, last) < 0 ? -turn : turn;
                // The vertices have lost the centre, so the transform adds it back, turned: with
                // no turn, a centre of 2 and a position of 1, the new position is 3. A vertex once
                // at 2.5 is now at 0.5 and still lands on 3.5.
                transform = new(last, transform.Position + last.Rotate(centre));
            }

            // Needs the transforms with the moved centre, so it must follow the loop above; with
            // the old ones the averages would not be relative to the centre.
            var weights = new WeightUpdateJob { Counts = Counts, Positions = Positions, BoneBindings = BoneBindings, BoneTransforms = BoneTransforms };
            for (var v = 0; v < vertexCount; v++)
                if (BoneBindings[v] == bone)
                    Positions[v] = PlaceWithin(weights, v, bone);
        }

        // The positions of the first frame are relative to the bone already, so they are counted separately.
        private readonly Vector3 PlaceWithin(in WeightUpdateJob weights, int vertex, int bone)
        {
            var (_, _, frameCount) = Counts[0];
            var first = Positions[vertex];
            // Multiplying by frameCount undoes the mean. The term of frame 0 was wrongly carried
            // back, as first is relative already, so it is swapped for first itself. With bone
            // positions 2 and 5, no turn, first = 0.5 and 5.7 in frame 1, the sum is -1.5 + 0.7;
            // the swap makes it 0.5 + 0.7, and the mean is 0.6.
            var sum = weights.ComputeIdealRefPosition(vertex, bone) * frameCount;
            return frameCount == 0 ? first : (sum - BoneTransforms[bone].ApplyInverse(first) + first) / frameCount;
        }
    }
}
