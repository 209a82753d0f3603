using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>What an <see cref="AnimationBundeGatherer"/> bakes, and how finely.</summary>
public sealed class AnimationBundleGenerator : Asset
{
    /// <summary>In the order of the picture.</summary>
    public ClipData[] Clips = [];

    public SceneObject[] Meshes = [];

    /// <summary>How many stiff pieces the models are taken for.</summary>
    public int BoneCount = 16;

    /// <summary>Moments for each second of a clip.</summary>
    public float FrameRate = 10;

    /// <summary>Moments that differ less than this from what is between their neighbours are left out.</summary>
    public float ErrorThreshold = 0.5f;

    /// <summary>Keeps small movements from counting too much.</summary>
    public float ErrorBase = 0.1f;

    /// <summary>The share of the moments that the bounds must hold; above 0 and below 1.</summary>
    public float BoundsAccuracy = 0.8f;

    /// <summary>One mesh for all models in place of one for each.</summary>
    public bool CombineMeshes;

    public (Vector3 Min, Vector3 Max) PosBounds = (new(-1000), new(1000));
    public AnimationBundle? Bundle;
    public Material[] Materials = [];

    /// <summary>Samples where the models stand in the world, and bakes their normals too.</summary>
    public bool UseMeshTransform = true;

    /// <param name="Speed">A clip that is played faster needs fewer moments.</param>
    public readonly record struct ClipData(string Name, AnimationClip Clip, float Speed = 1);
}
