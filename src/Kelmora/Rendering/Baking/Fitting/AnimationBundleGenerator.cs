using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>What an <see cref="AnimationBundeGatherer"/> bakes, and in which quality.</summary>
public sealed class AnimationBundleGenerator : Asset
{
    /// <summary>The clips, in their order in the texture.</summary>
    public ClipData[] Clips = [];

    public SceneObject[] Meshes = [];

    /// <summary>The number of bones to fit to the models.</summary>
    public int BoneCount = 16;

    /// <summary>Frames for each second of a clip.</summary>
    public float FrameRate = 10;

    /// <summary>A frame is left out when it differs less than this from a blend of its neighbours.</summary>
    public float ErrorThreshold = 0.5f;

    /// <summary>Added to the size of each movement, so that small ones don't count too much.</summary>
    public float ErrorBase = 0.1f;

    /// <summary>The share of the frames that has to fit into the bounds, between 0 and 1.</summary>
    public float BoundsAccuracy = 0.8f;

    /// <summary>True to make one mesh of all models; false for one mesh each.</summary>
    public bool CombineMeshes;

    public (Vector3 Min, Vector3 Max) PosBounds = (new(-1000), new(1000));
    public AnimationBundle? Bundle;
    public Material[] Materials = [];

    /// <summary>True to record the models at their places in the world, and to bake their normals as well.</summary>
    public bool UseMeshTransform = true;

    /// <param name="Speed">The speed at which the clip is played. A faster clip needs fewer frames.</param>
    public readonly record struct ClipData(string Name, AnimationClip Clip, float Speed = 1);
}
