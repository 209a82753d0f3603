using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>
/// A figure with its animations, baked into a texture with a column for each frame and two rows for each bone. Thousands of
/// figures can be drawn from it without a skeleton, each at a frame of its own.
/// </summary>
public sealed partial class AnimationBundle : Asset
{
    public AnimationBundle(string name = "") => Name = name;

    /// <summary>Frames per second.</summary>
    public float FrameRate = 60;

    /// <summary>The length of all animations together, in seconds.</summary>
    public float TotalDuration;

    public Mesh[] BakedMeshes = [];
    public Texture? BakedAnimation;
    public BakedData Data;
    public Animation[] Animations = [];

    /// <summary>The index of an animation; -1 when there is none with this name.</summary>
    public int GetAnimationId(string name)
    {
        for (var i = 0; i < Animations.Length; i++)
            if (Animations[i].Name == name)
                return i;
        return -1;
    }

    /// <summary>Sets the values by which a shader reads the texture.</summary>
    public void ApplyTo(PropertySet properties)
    {
        properties.SetTexture(AnimationTextureId, BakedAnimation);
        properties.SetVector(PosRangeMin, new(Data.BakedPosRange.Min, 0));
        properties.SetVector(PosRangeMax, new(Data.BakedPosRange.Max, 0));
        properties.SetVector(RotRangeMin, new(Data.BakedRotRange.Min, 0));
        properties.SetVector(RotRangeMax, new(Data.BakedRotRange.Max, 0));
    }

    private static readonly PropertyId AnimationTextureId = "_AnimationTex";
    private static readonly PropertyId PosRangeMin = "_PosRangeMin";
    private static readonly PropertyId PosRangeMax = "_PosRangeMax";
    private static readonly PropertyId RotRangeMin = "_RotRangeMin";
    private static readonly PropertyId RotRangeMax = "_RotRangeMax";
}
