/*
 * Plays each clip on the model, records its bones at even steps as columns, and lets
 * BonePicture.Make write these into a texture. Make calls Capture for each column, then MakeMesh
 * to put the vertices in the space of their bones, and then FindBounds, which needs both that mesh
 * and all columns. Column order ties the parts together: the Frames of an animation are indices
 * into the list whose length becomes the texture's width. MakeAlike records nothing and builds
 * only a new mesh.
 */
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>Bakes a figure with a skeleton, and its clips, into an <see cref="AnimationBundle"/>.</summary>
public static class BundleMaker
{
    public const int FramesPerSecond = 12;

    /// <param name="model">A template with a skinned renderer. Each vertex follows only the bone with the largest weight.</param>
    /// <param name="clips">The clips, each with its length in seconds when the horde plays it.</param>
    public static AnimationBundle Make(string name, SceneObject model, ReadOnlySpan<(AnimationClip Clip, float Seconds)> clips)
    {
        var renderer = model.GetBelow<SkinnedMeshRenderer>(includeOff: true) ?? throw new ArgumentException($"{model.Name} has no skinned renderer.");
        var mesh = renderer.Mesh!;
        var boneCount = mesh.BindPoses.Length;
        var bundle = new AnimationBundle(name) { FrameRate = FramesPerSecond, Animations = new AnimationBundle.Animation[clips.Length] };
        var columns = new List<(Quaternion Turn, Vector3 Place)[]>();
        var player = model.Get<ClipPlayer>() ?? model.Add<ClipPlayer>();
        for (var i = 0; i < clips.Length; i++)
        {
            var (clip, seconds) = clips[i];
            player.Clip = clip;
            // 0.5 seconds give 6 steps and so 7 frames, which sample the clip from 0 to its full
            // length with both ends included. The minimum of 1 step keeps the divisor of the time
            // below from being 0.
            var frames = new float[Math.Max((int)MathF.Round(seconds * FramesPerSecond), 1) + 1];
            for (var frame = 0; frame < frames.Length; frame++)
            {
                frames[frame] = columns.Count;
                player.Time = clip.Length * frame / (frames.Length - 1);
                // Add runs after Capture, so columns[^1] is still the column before. The first
                // frame of a clip gets null, which makes its rotations start with W at 0 or above
                // instead of following the previous clip.
                columns.Add(Capture(renderer, model.Transform, boneCount, frame == 0 ? null : columns[^1]));
            }
            bundle.TotalDuration += seconds;
            bundle.Animations[i] =
                new() { Name = clip.Name, Frames = frames, Duration = seconds, WrapMode = clip.IsLooping ? WrapMode.Loop : WrapMode.ClampForever };
        }

        (bundle.BakedAnimation, bundle.Data) = BonePicture.Make(name, columns);
        bundle.BakedMeshes = [MakeMesh(name, mesh, model.Transform.LocalScale.Y)];
        bundle.BakedMeshes[0].Bounds = FindBounds(bundle.BakedMeshes[0], mesh, columns);
        return bundle;
    }

    /// <summary>Makes a bundle for another figure with the same animations.</summary>
    public static AnimationBundle MakeAlike(AnimationBundle source, SceneObject model)
    {
        // The mesh must have the same bones in the same order as that of the source, because its
        // rows are computed from its own bind poses but point into the source's texture.
        var mesh = MakeMesh(source.Name, model.GetBelow<SkinnedMeshRenderer>(includeOff: true)!.Mesh!, model.Transform.LocalScale.Y);
        mesh.Bounds = source.BakedMeshes[0].Bounds;
        // The Animations array is shared with the source, so a change to its elements shows in
        // both bundles.
        return new AnimationBundle(source.Name)
        {
            FrameRate = source.FrameRate, TotalDuration = source.TotalDuration, BakedAnimation = source.BakedAnimation, Data = source.Data,
            Animations = source.Animations, BakedMeshes = [mesh],
        };
    }

    private static (Quaternion, Vector3)[] Capture(SkinnedMeshRenderer renderer, Transform root, int count, (Quaternion Turn, Vector3 Place)[]? before)
    {
        var bones = new (Quaternion Turn, Vector3 Place)[count];
        var back = Quaternion.Inverse(root.Rotation);
        for (var b = 0; b < count; b++)
        {
            var bone = renderer.Bones[b] ?? renderer.Transform;
            var turn = Quaternion.Normalize(back * bone.Rotation);
            // A rotation has two forms. The one near that of the last column is used, so that the two can be blended.
            if (before is null ? turn.W < 0 : Quaternion.Dot(turn, before[b].Turn) < 0)
                turn = -turn;
            // The place is in the root's space with the root's scale applied. MakeMesh scales the
            // vertices too, by the Y of that scale, so that both fit together.
            bones[b] = (turn, root.PointToLocal(bone.Position) * root.LocalScale);
        }
        return bones;
    }

    private static Bounds FindBounds(Mesh baked, Mesh source, List<(Quaternion Turn, Vector3 Place)[]> columns)
    {
        // One box for each bone, in that bone's space; it stays null while no vertex follows the
        // bone. Moving whole boxes through the columns spares moving each vertex in each frame.
        // The bones come from the source mesh, which works because MakeMesh keeps the order of the
        // vertices.
        var boxes = new Bounds?[source.BindPoses.Length];
        for (var v = 0; v < baked.VertexCount; v++)
        {
            ref var box = ref boxes[source.BoneWeights[v].Heaviest];
            box = box?.Including(baked.Positions[v]) ?? new Bounds(baked.Positions[v], default);
        }
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var column in columns)
            for (var b = 0; b < boxes.Length; b++)
                if (boxes[b] is { } box)
                {
                    var moved = box.Transformed(Matrix.Placed(column[b].Place, column[b].Turn, Vector3.One));
                    (min, max) = (Vector3.Min(min, moved.Min), Vector3.Max(max, moved.Max));
                }
        return Bounds.FromMinMax(min, max);
    }

    private static Mesh MakeMesh(string name, Mesh source, float scale)
    {
        var count = source.BindPoses.Length;
        var positions = source.Positions.ToArray();
        var normals = source.Normals.ToArray();
        var rows = new Vector2[positions.Length];
        for (var v = 0; v < positions.Length; v++)
        {
            var bone = source.BoneWeights[v].Heaviest;
            positions[v] = source.BindPoses[bone].Point(positions[v]) * scale;
            normals[v] = source.BindPoses[bone].Direction(normals[v]).Unit();
            // X is the middle of the bone's position row and Y that of its rotation row, as
            // BonePicture lays them out. With 4 bones, bone 1 gets 1.5 / 8 and 5.5 / 8, which are
            // rows 1 and 5.
            rows[v] = new((bone + 0.5f) / (count * 2), (count + bone + 0.5f) / (count * 2));
        }

        var mesh = new Mesh(name);
        mesh.SetPositions(positions);
        mesh.SetNormals(normals);
        mesh.SetColors(source.Colors);
        // The cast reads two floats as one vector, so coordinates of another width are left out.
        if (source.TexCoordWidth(0) == 2)
            mesh.SetTexCoords(0, System.Runtime.InteropServices.MemoryMarshal.Cast<float, Vector2>(source.TexCoords(0)));
        mesh.SetTexCoords(1, rows);
        var indices = new List<int>();
        for (var i = 0; i < source.SubMeshCount; i++)
        {
            source.GetIndices(i, indices);
            mesh.SetIndices(i, indices.ToArray());
        }
        return mesh;
    }
}
