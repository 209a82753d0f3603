/*
 * Records animated models and drives the whole bake in one coroutine. OnCreate instantiates the
 * models, and AppendMeshes gives each mesh its range of vertices, which recording and mesh baking
 * share. CaptureRoutine then poses the copies for each sample, captures them one engine frame
 * later, fits the bones and fills the bundle. The arrays in meshData are allocated by the routine
 * and disposed at its end, so they are only usable in between.
 */
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>
/// Bakes animated models into an <see cref="AnimationBundle"/>. It plays every clip, records the vertices, and finds bones that
/// move almost like them, so it needs no skeleton. This is an authoring tool, which belongs in a scene of its own.
/// </summary>
public sealed partial class AnimationBundeGatherer : Component
{
    private const int MostSamples = 100;

    /// <summary>
    /// Called after meshData was disposed, so handlers can use the bundle but not the recorded
    /// vertices.
    /// </summary>
    public Action? OnComplete;
    public AnimationBundleGenerator? Generator;
    [NotAuthored] public SourceSkinnedMesh[] Sources = [];
    [NotAuthored] public MeshData meshData;

    /// <summary>One mesh of the models.</summary>
    /// <param name="Component">The renderer of the mesh, or the filter of a mesh without animation.</param>
    public readonly record struct SourceSkinnedMesh(SceneObject SourceTemplate, Component Component, Mesh Mesh, int VertexOffset, int VertexCount);

    /// <summary>Adds copies of the models below this object.</summary>
    public void AppendMeshes(IReadOnlyList<SceneObject> templates)
    {
        var sources = new List<SourceSkinnedMesh>();
        // Runs on across all templates: meshes with 100 and 50 vertices get the offsets 0 and 100.
        var offset = 0;
        foreach (var template in templates)
        {
            var copy = Template.Instantiate(template, SceneObject);
            var skinned = new List<SkinnedMeshRenderer>();
            copy.GetBelow(skinned, includeOff: true);
            foreach (var renderer in skinned)
                Add(template, renderer, renderer.Mesh);
            var still = new List<MeshFilter>();
            copy.GetBelow(still, includeOff: true);
            foreach (var filter in still)
                Add(template, filter, filter.Mesh);
        }
        Sources = [.. sources];

        void Add(SceneObject template, Component component, Mesh? mesh)
        {
            if (mesh is null)
                return;
            sources.Add(new(template, component, mesh, offset, mesh.VertexCount));
            offset += mesh.VertexCount;
        }
    }

    protected override void OnCreate()
    {
        if (Generator is not { } generator)
            return;
        // The routine takes its vertex count from Sources, so they must be there first.
        AppendMeshes(generator.Meshes);
        Run(CaptureRoutine());
    }

    protected override void OnDestroy() => meshData.Dispose();

    public IEnumerator<Wait> CaptureRoutine()
    {
        yield return Wait.Frame;
        if (Generator is not { } generator)
            yield break;
        // The ranges follow each other without gaps, so the end of the last one is the total.
        var vertexCount = Sources.Length == 0 ? 0 : Sources[^1].VertexOffset + Sources[^1].VertexCount;
        var animators = new List<Animator>();
        SceneObject.GetBelow(animators, includeOff: true);
        // An animator that kept running could replace the sampled pose before it is captured.
        foreach (var animator in animators)
            animator.Enabled = false;

        // The arrays are allocated in one piece, so all samples are counted first. The loop below
        // uses SamplesOf too, which keeps both counts equal.
        var frameCount = 0;
        foreach (var clip in generator.Clips)
            frameCount += SamplesOf(clip, generator.FrameRate);
        var scratch = new Mesh("Sample");
        meshData.Dispose();
        meshData = new(generator.BoneCount, vertexCount, frameCount, generator.Clips.Length);
        var frame = 0;
        for (var i = 0; i < generator.Clips.Length; i++)
        {
            var clip = generator.Clips[i].Clip;
            var count = SamplesOf(generator.Clips[i], generator.FrameRate);
            meshData.ClipRanges[i] = new(frame, frame + count, clip.IsLooping);
            for (var t = 0; t < count; t++, frame++)
            {
                // Samples lie at equal distances and leave out the end of the clip: 20 samples of
                // 2 seconds run from 0 to 1.9.
                foreach (var animator in animators)
                    clip.Sample(animator.Transform, clip.Length * t / count);
                yield return Wait.Frame;
                foreach (var source in Sources)
                    Capture(source, frame, scratch, generator.UseMeshTransform);
            }
        }

        new BoneFitting(meshData).Run(generator.BoundsAccuracy, out var bounds, out var report);
        // BoneFitting works on a copy of the struct, so the bounds have to be stored here, before
        // BakeMesh reads them.
        meshData.Bounds = bounds;
        if (generator.Bundle is { } bundle)
            FillBundle(bundle, generator);
        scratch.Destroy();
        Log.Message(report, this);
        meshData.Dispose();
        OnComplete?.Invoke();
        yield return Wait.Frame;
    }

    /// <summary>
    /// A clip of 2 seconds at 10 frames per second gives 20 samples, or 10 at double speed. One of
    /// 15 seconds is held to 100, which then lie 0.15 seconds apart.
    /// </summary>
    private static int SamplesOf(in AnimationBundleGenerator.ClipData clip, float frameRate) =>
        Math.Min((int)(clip.Clip.Length * frameRate / clip.Speed), MostSamples);

    /// <summary>
    /// A skinned mesh is baked in its current pose into scratch, which is reused. A still mesh can
    /// move only by its transform, so that is applied whatever useTransform says.
    /// </summary>
    private void Capture(in SourceSkinnedMesh source, int frame, Mesh scratch, bool useTransform)
    {
        if (source.Component is SkinnedMeshRenderer skinned)
        {
            skinned.BakeMesh(scratch);
            meshData.Capture(frame, source.VertexOffset, scratch, useTransform ? skinned.Transform.LocalToWorld : Matrix.Identity);
        }
        else
            meshData.Capture(frame, source.VertexOffset, source.Mesh, source.Component.Transform.LocalToWorld);
    }
}
