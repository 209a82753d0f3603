using System.Globalization;

namespace Kelmora.Rendering;

/// <summary>
/// Finds bones for moving vertices. In turns, it fits the bones to their vertices, and assigns each vertex to the bone that moves
/// most like it. Bones with hardly any vertices are moved to where the fit is worst.
/// </summary>
internal sealed class BoneFitting(AnimationBundeGatherer.MeshData data)
{
    private const int MostRounds = 13;

    /// <param name="accuracy">The share of the frames that has to fit into the bounds.</param>
    public void Run(float accuracy, out Bounds bounds, out string report)
    {
        var (boneCount, vertexCount, frameCount) = data.Counts[0];
        if (boneCount == 0 || vertexCount == 0 || frameCount == 0)
        {
            (bounds, report) = (default, "Nothing to fit");
            return;
        }
        var errors = new NativeArray<float>(vertexCount);
        var changes = new int[1];
        for (var budget = MostRounds - 1; budget >= 0; budget--)
        {
            changes[0] = 0;
            var handle = UpdateTransforms();
            handle = new AnimationBundeGatherer.WeightUpdateJob
            {
                Counts = data.Counts, Positions = data.Positions, BoneBindings = data.BoneBindings, BindingErrors = errors,
                Changes = changes, BoneTransforms = data.BoneTransforms,
            }.ScheduleBatch(vertexCount, 32, handle);
            if (budget >= 2)
                handle = new AnimationBundeGatherer.BoneReassignJob
                {
                    Counts = data.Counts, Positions = data.Positions, BoneBindings = data.BoneBindings, BindingErrors = errors,
                    BoneTransforms = data.BoneTransforms,
                }.Schedule(handle);
            handle.Complete();
            if (changes[0] == 0)
                break;
        }
        // The last round may have assigned new vertices to a bone, so the bones are fitted once more.
        UpdateTransforms().Complete();

        bounds = FindBounds(accuracy, frameCount);
        // The report has to be made now, because the next step makes the positions relative to the bones.
        report = Report(vertexCount);
        new AnimationBundeGatherer.BoneFinalizeJob
        {
            Counts = data.Counts, Positions = data.Positions, BoneBindings = data.BoneBindings, BoneTransforms = data.BoneTransforms,
            BoneCentroids = data.BoneCentroids,
        }.ScheduleBatch(boneCount, 1).Complete();
        errors.Dispose();
    }

    private JobHandle UpdateTransforms()
    {
        var (boneCount, _, frameCount) = data.Counts[0];
        return new AnimationBundeGatherer.TransformUpdateJob
        {
            Counts = data.Counts, Positions = data.Positions, BoneBindings = data.BoneBindings, BoneTransforms = data.BoneTransforms,
        }.ScheduleBatch(boneCount * frameCount, frameCount);
    }

    private Bounds FindBounds(float accuracy, int frameCount)
    {
        var (min, max) = (new NativeArray<Vector3>(frameCount), new NativeArray<Vector3>(frameCount));
        new AnimationBundeGatherer.ComputeFrameBounds { Counts = data.Counts, Positions = data.Positions, FrameMin = min, FrameMax = max }
            .ScheduleBatch(frameCount, 1).Complete();
        var (low, high) = (default(Vector3), default(Vector3));
        var sorted = new float[frameCount];
        for (var axis = 0; axis < 3; axis++)
        {
            low[axis] = At(min, axis, (1 - accuracy) * frameCount);
            high[axis] = At(max, axis, accuracy * frameCount);
        }
        min.Dispose();
        max.Dispose();
        return Bounds.FromMinMax(low, high);

        float At(NativeArray<Vector3> values, int axis, float index)
        {
            for (var i = 0; i < frameCount; i++)
                sorted[i] = values[i][axis];
            Array.Sort(sorted);
            return sorted[Math.Clamp((int)index, 0, frameCount - 1)];
        }
    }

    private string Report(int vertexCount)
    {
        var job =
            new AnimationBundeGatherer.WeightUpdateJob
            {
                Counts = data.Counts, Positions = data.Positions, BoneBindings = data.BoneBindings,
                BoneTransforms = data.BoneTransforms
            };
        var (total, incorrect) = (0f, 0);
        for (var v = 0; v < vertexCount; v++)
        {
            var (bone, error) = job.ComputeBestBone(v);
            total += error;
            incorrect += bone == data.BoneBindings[v] ? 0 : 1;
        }
        return string.Create(CultureInfo.InvariantCulture, $"Error value = {total} incorrect bones = {incorrect}");
    }
}
