using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

partial class AnimationBundeGatherer
{
    /// <summary>A column of the texture.</summary>
    /// <param name="Frame">The index of the column before any were left out.</param>
    /// <param name="Index">The index of the frame that the column shows.</param>
    public readonly record struct FrameData(int Frame, int Index, int ClipId);

    /// <summary>Lists a column for each frame. A clip that loops has one more, which shows its first frame again.</summary>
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

    /// <summary>The difference between two positions and rotations.</summary>
    public static float ComputeDifference(in RigidTransform a, in RigidTransform b) =>
        Vector3.Distance(a.Position, b.Position) + 1 - MathF.Abs(Quaternion.Dot(a.Rotation, b.Rotation));

    /// <summary>
    /// Finds the columns that can be left out, the least important first. Each is given as its index among the columns that are
    /// left at that moment.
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

    /// <summary>Turns a rotation into a vector along its axis, whose length is the angle in half turns.</summary>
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

    /// <summary>Whether a clip can lose a column. Each clip keeps at least three, with its first and last.</summary>
    private static bool IsAmongMany(List<FrameData> columns, int p)
    {
        var clip = columns[p].ClipId;
        return columns[p - 1].ClipId == clip && columns[p + 1].ClipId == clip
            && (p >= 2 && columns[p - 2].ClipId == clip || p + 2 < columns.Count && columns[p + 2].ClipId == clip);
    }

    /// <summary>The error when the frame between two columns is blended from them.</summary>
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
