using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

partial class AnimationBundeGatherer
{
    /// <summary>A column of the picture.</summary>
    /// <param name="Frame">Its place when all columns were listed.</param>
    /// <param name="Index">The moment that it shows.</param>
    public readonly record struct FrameData(int Frame, int Index, int ClipId);

    /// <summary>A column for each moment, and one more for a clip that loops, which shows its first again.</summary>
    public List<FrameData> BakeFrames()
    {
        var columns = new List<FrameData>(meshData.Counts[0].FrameCount + meshData.ClipRanges.Length);
        for (var c = 0; c < meshData.ClipRanges.Length; c++)
        {
            var (from, to, wrap) = meshData.ClipRanges[c];
            for (var j = from; j <= to; j++)
                if (j < to || wrap)
                    columns.Add(new(columns.Count, j == to ? from : j, c));
        }
        return columns;
    }

    /// <summary>How far apart two places and turns are.</summary>
    public static float ComputeDifference(in RigidTransform a, in RigidTransform b) =>
        Vector3.Distance(a.Position, b.Position) + 1 - MathF.Abs(Quaternion.Dot(a.Rotation, b.Rotation));

    /// <summary>
    /// Which columns tell next to nothing, the emptiest first: each as its place among those that are left at that moment.
    /// </summary>
    public List<int> PrioritiseFrames(List<FrameData> columns)
    {
        var candidates = new List<FrameData>(columns);
        var removed = new List<int>();
        while (true)
        {
            var (best, least) = (-1, Generator?.ErrorThreshold ?? 0);
            for (var p = 1; p < candidates.Count - 1; p++)
                if (IsAmongMany(candidates, p) && ErrorWithout(candidates[p - 1], candidates[p], candidates[p + 1]) is var error && error < least)
                    (best, least) = (p, error);
            if (best < 0)
                return removed;
            candidates.RemoveAt(best);
            removed.Add(best);
        }
    }

    public Texture AllocateTexture(List<FrameData> columns) => new(columns.Count, meshData.Counts[0].BoneCount * 2, name: Name);

    /// <summary>Along the axis, as long as the angle in half turns.</summary>
    public static Vector3 PackRotation(Quaternion rotation) => BonePicture.ToVector(rotation);

    public void ComputeDataBounds(List<FrameData> columns, out (Vector3 Min, Vector3 Max) positions, out (Vector3 Min, Vector3 Max) rotations)
    {
        positions = rotations = (new(float.MaxValue), new(-float.MaxValue));
        for (var b = 0; b < meshData.Counts[0].BoneCount; b++)
            foreach (var column in columns)
            {
                var transform = TransformOf(b, column.Index);
                BonePicture.Include(ref positions, transform.Position);
                BonePicture.Include(ref rotations, PackRotation(transform.Rotation));
            }
    }

    public void BakeAnimation(List<FrameData> columns, Span<Color32> pixels, int width, (Vector3 Min, Vector3 Max) positions,
        (Vector3 Min, Vector3 Max) rotations)
    {
        var boneCount = meshData.Counts[0].BoneCount;
        for (var b = 0; b < boneCount; b++)
            for (var k = 0; k < columns.Count; k++)
            {
                var transform = TransformOf(b, columns[k].Index);
                pixels[b * width + k] = BonePicture.ToBytes(transform.Position, positions);
                pixels[(boneCount + b) * width + k] = BonePicture.ToBytes(PackRotation(transform.Rotation), rotations);
            }
    }

    private RigidTransform TransformOf(int bone, int frame) => meshData.BoneTransforms[frame * meshData.Counts[0].BoneCount + bone];

    /// <summary>Whether a clip can do without a column: every clip keeps three, its ends among them.</summary>
    private static bool IsAmongMany(List<FrameData> columns, int p)
    {
        var clip = columns[p].ClipId;
        return columns[p - 1].ClipId == clip && columns[p + 1].ClipId == clip
            && (p >= 2 && columns[p - 2].ClipId == clip || p + 2 < columns.Count && columns[p + 2].ClipId == clip);
    }

    /// <summary>How wrong it would be to go straight from the column before to the one behind.</summary>
    private float ErrorWithout(in FrameData before, in FrameData column, in FrameData behind)
    {
        var share = (column.Frame - before.Frame) / (float)(behind.Frame - before.Frame);
        var error = 0f;
        for (var b = 0; b < meshData.Counts[0].BoneCount; b++)
        {
            var (a, d) = (TransformOf(b, before.Index), TransformOf(b, behind.Index));
            var blend = new RigidTransform(Quaternion.Lerp(a.Rotation, d.Rotation, share), Vector3.Lerp(a.Position, d.Position, share));
            error += ComputeDifference(blend, TransformOf(b, column.Index)) / (ComputeDifference(a, d) + (Generator?.ErrorBase ?? 0));
        }
        return error;
    }
}
