/*
 * Shows a bundle frame by frame: OnFrame calls UpdateTimer, which turns AnimationTime into a
 * texture column and hands it to the MeshRenderer of the same object as a share of the texture's
 * width. Randomize only sets AnimationId and AnimationTime, so its choice shows at the next
 * UpdateTimer. Without a Bundle, both return and change nothing.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

/// <summary>Plays a bundle on the renderer of the same object, for single figures.</summary>
public sealed class AnimationPlayer : Component
{
    public const int PlayAll = -1;

    private static readonly PropertyId FrameIndexId = "_FrameIndex";

    public AnimationBundle? Bundle;

    /// <summary>True when the time runs on by itself; otherwise other code sets it.</summary>
    public bool PlayInEditor;

    public float AnimationTime;
    public int AnimationId = PlayAll;

    private MeshRenderer? _renderer;
    private PropertySet? _properties;

    /// <summary>Moves the time on, and shows its frame.</summary>
    public void UpdateTimer()
    {
        if (Bundle is not { } bundle)
            return;
        if (PlayInEditor)
            AnimationTime += Clock.FrameTime;
        if (AnimationTime > bundle.TotalDuration)
            AnimationTime %= bundle.TotalDuration;

        var column = AnimationTime * bundle.FrameRate;
        var id = AnimationId;
        if (id == PlayAll)
        {
            column %= bundle.FrameRate * bundle.TotalDuration;
            // Walks on to the animation that holds the column: with lengths 10 and 20, column 15
            // becomes column 5 of animation 1. If none holds it, id ends at Animations.Length and
            // the lookup below is skipped.
            for (id = 0; id < bundle.Animations.Length && column >= bundle.Animations[id].Frames.Length + 0.5f; id++)
                column -= bundle.Animations[id].Frames.Length;
        }
        if (id >= 0 && id < bundle.Animations.Length)
        {
            var animation = bundle.Animations[id];
            column = animation.GetIndexByFrame(animation.GetFrameByTimeN(column / animation.Frames.Length));
        }

        _renderer ??= Get<MeshRenderer>();
        if (_properties is null)
            bundle.ApplyTo(_properties = new());
        _properties.SetFloat(FrameIndexId, column / (bundle.BakedAnimation?.Width ?? 1));
        _renderer?.SetProperties(_properties);
    }

    /// <summary>Chooses a random animation, and a random time in it.</summary>
    public void Randomize()
    {
        if (Bundle is not { } bundle)
            return;
        var (position, rotation) = (Transform.Position * 1234678, Transform.Rotation);
        var state = (uint)(InstanceId
            ^ Hash(position.X) ^ Hash(position.Y) << 2 ^ Hash(position.Z) >> 2
            ^ Hash(rotation.X) ^ Hash(rotation.Y) << 2 ^ Hash(rotation.Z) >> 2 ^ Hash(rotation.W) >> 1
            ^ Hash(Chance.Float()));
        state = RandomSequence.Step(RandomSequence.Step(state));
        // The upper half of the product spreads state over 0 to Animations.Length, and less 1 that
        // is PlayAll or a valid index. With 3 animations, a state of 2^31 gives 2, and so
        // animation 1.
        AnimationId = (int)((ulong)state * (uint)(bundle.Animations.Length + 1) >> 32) - 1;
        AnimationTime = RandomSequence.ToFraction(RandomSequence.Step(state)) * bundle.TotalDuration;

        static int Hash(float value) => value == 0 ? 0 : BitConverter.SingleToInt32Bits(value);
    }

    protected override void OnFrame() => UpdateTimer();
}
