namespace Kelmora.Rendering;

partial class AnimationBundle
{
    /// <summary>The header of one animation, in the list of all bundles' animations.</summary>
    public struct AnimationHeader
    {
        public int FrameStart;
        public int FrameCount;
        public float Duration;
        public int WrapMode;

        /// <summary>1 / the width of the bundle's texture.</summary>
        public float TextureNormalizeFactor;

        public readonly float GetFrameByTimeN(float timeN) => GetFrame((WrapMode)WrapMode, FrameCount, timeN);

        public readonly float GetIndexByFrame(float frame, NativeList<float> frames) => GetIndex(frames.AsSpan().Slice(FrameStart, FrameCount), frame);
    }

    /// <summary>Which animation one figure plays, and how far it has come.</summary>
    public struct AnimationState
    {
        // Seconds to blend from one animation into the next.
        private const float RampSeconds = 0.1f;

        /// <summary>The index of the first animation of the figure's bundle.</summary>
        public int AnimationOffset;

        public int AnimationId;

        /// <summary>
        /// The time in the animation, where 1 is its full length. From -1 to 0, the animation before this one blends into it.
        /// </summary>
        public float TimeN;

        public void Update(float deltaTime, NativeList<AnimationHeader> animations)
        {
            if (TimeN < 0)
                TimeN = MathF.Min(TimeN + deltaTime / RampSeconds, 0);
            else
                TimeN += deltaTime / animations[AnimationOffset + AnimationId].Duration;
        }
    }

    /// <summary>The animations of all bundles in two flat lists, for crowds of thousands of figures.</summary>
    public struct NativeAnimationData : IDisposable
    {
        public NativeList<AnimationHeader> Animations;
        public NativeList<float> AnimationFrames;

        public static NativeAnimationData Allocate() => new() { Animations = new(32), AnimationFrames = new(512) };

        public readonly void Dispose()
        {
            Animations.Dispose();
            AnimationFrames.Dispose();
        }

        /// <summary>Adds the animations of a bundle. Returns the index of the first one.</summary>
        public readonly int PackAnimations(AnimationBundle bundle)
        {
            var offset = Animations.Length;
            foreach (var animation in bundle.Animations)
            {
                Animations.Add(new()
                {
                    FrameStart = AnimationFrames.Length,
                    FrameCount = animation.Frames.Length,
                    Duration = animation.Duration,
                    WrapMode = (int)animation.WrapMode,
                    TextureNormalizeFactor = 1f / (bundle.BakedAnimation?.Width ?? 1),
                });
                foreach (var frame in animation.Frames)
                    AnimationFrames.Add(frame);
            }
            return offset;
        }

        /// <summary>The column of a figure's frame in the texture, from 0 to 1.</summary>
        public readonly float ResolveFrame(in AnimationState state)
        {
            var header = Animations[state.AnimationOffset + state.AnimationId];
            var column = header.GetIndexByFrame(header.GetFrameByTimeN(state.TimeN >= 0 ? state.TimeN : 0), AnimationFrames);
            if (state.TimeN < 0)
                column += state.TimeN;
            return column * header.TextureNormalizeFactor;
        }
    }
}
