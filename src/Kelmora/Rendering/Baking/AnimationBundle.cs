using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>
/// A figure with its animations, baked into a picture: a column for each moment, two rows for each bone. Thousands can be
/// drawn from it, each at a moment of its own, without a skeleton.
/// </summary>
public sealed partial class AnimationBundle : Asset
{
    public AnimationBundle(string name = "") => Name = name;

    /// <summary>Moments each second.</summary>
    public float FrameRate = 60;

    /// <summary>Of all animations one after another.</summary>
    public float TotalDuration;

    public Mesh[] BakedMeshes = [];
    public Texture? BakedAnimation;
    public BakedData Data;
    public Animation[] Animations = [];

    /// <summary>-1 when there is none of this name.</summary>
    public int GetAnimationId(string name)
    {
        for (var i = 0; i < Animations.Length; i++)
            if (Animations[i].Name == name)
                return i;
        return -1;
    }

    /// <summary>Tells a shader how to read the picture.</summary>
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
