/*
 * Turns the fitted movement of the bones into the texture, timing and meshes of a bundle.
 * FillBundle lists all columns, drops those that PrioritiseFrames names, and measures the value
 * ranges before it writes pixels, since the ranges scale each value to a byte. OptimiseTextureRows
 * works on the written pixels and gets the rows array that BakeMeshes takes afterwards, so this
 * order must stay.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

partial class AnimationBundeGatherer
{
    /// <summary>Writes the result of the fitting into the bundle.</summary>
    private void FillBundle(AnimationBundle bundle, AnimationBundleGenerator generator)
    {
        var all = BakeFrames();
        var kept = new List<FrameData>(all);
        // Each place counts among the columns still left, so the removals must run in the order of
        // the list: places 3 and 3 drop the columns that were at 3 and 4.
        foreach (var place in PrioritiseFrames(all))
            kept.RemoveAt(place);

        var picture = AllocateTexture(kept);
        ComputeDataBounds(kept, out var positions, out var rotations);
        var pixels = picture.Edit<Color32>();
        BakeAnimation(kept, pixels, picture.Width, positions, rotations);
        var rows = new int[picture.Height];
        OptimiseTextureRows(pixels, rows, picture.Width);

        bundle.BakedAnimation = picture;
        bundle.Data = new() { BakedPosRange = positions, BakedRotRange = rotations };
        bundle.FrameRate = generator.FrameRate;
        bundle.TotalDuration = 0;
        bundle.Animations = new AnimationBundle.Animation[generator.Clips.Length];
        for (var i = 0; i < generator.Clips.Length; i++)
        {
            var (name, clip, speed) = generator.Clips[i];
            bundle.Animations[i] = new()
            {
                Name = name, Duration = clip.Length / speed, Frames = ColumnsOf(i, all, kept),
                WrapMode = clip.IsLooping ? WrapMode.Loop : WrapMode.ClampForever,
            };
            bundle.TotalDuration += clip.Length / speed;
        }
        bundle.BakedMeshes = BakeMeshes(generator.CombineMeshes, rows);
    }

    /// <summary>The column of each frame of a clip. A frame that was left out lies between its neighbours.</summary>
    private static float[] ColumnsOf(int clip, List<FrameData> all, List<FrameData> kept)
    {
        var columns = new List<float>();
        foreach (var column in all)
        {
            if (column.ClipId != clip)
                continue;
            var next = kept.FindIndex(other => other.Frame >= column.Frame);
            // If frames 4 and 8 are kept as columns 2 and 3, frame 5 has next = 3 and a share of 1
            // / 4, which gives column 2.25. A kept frame has a share of 1 and gets its own column.
            // PrioritiseFrames keeps the first and last column, so a frame that was left out has a
            // neighbour on both sides.
            var share = kept[next].Frame == column.Frame ? 1 : (column.Frame - kept[next - 1].Frame) / (float)(kept[next].Frame - kept[next - 1].Frame);
            columns.Add(next - 1 + share);
        }
        return [.. columns];
    }

    private Mesh[] BakeMeshes(bool combine, int[] rows)
    {
        if (combine)
        {
            var builder = new MeshBuilder();
            foreach (var source in Sources)
                PushMesh(builder, source, rows);
            var joint = new Mesh(Name);
            BakeMesh(joint, builder);
            // The vertices are relative to their bones, so they don't show how large the figure is.
            joint.Bounds = meshData.Bounds;
            return [joint];
        }
        return Array.ConvertAll(Sources, source =>
        {
            var mesh = new Mesh(source.Mesh.Name);
            BakeMesh(source, mesh, rows);
            return mesh;
        });
    }
}
