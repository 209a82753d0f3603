namespace Kelmora.Rendering;

partial class AnimationBundle
{
    /// <summary>An animation among those of all bundles.</summary>
    public struct AnimationHeader
    {
        public int FrameStart;
        public int FrameCount;
        public float Duration;
        public int WrapMode;

        /// <summary>1 / the width of the bundle's picture.</summary>
        public float TextureNormalizeFactor;

        public readonly float GetFrameByTimeN(float timeN) => GetFrame((WrapMode)WrapMode, FrameCount, timeN);

        public readonly float GetIndexByFrame(float frame, NativeList<float> frames) => GetIndex(frames.AsSpan().Slice(FrameStart, FrameCount), frame);
    }

    /// <summary>Which animation one figure plays, and how far it has come.</summary>
    public struct AnimationState
    {
        // Seconds that it takes from one animation to the next one in the picture.
        private const float RampSeconds = 0.1f;

        /// <summary>Where the figure's bundle begins among all headers.</summary>
        public int AnimationOffset;

        public int AnimationId;

        /// <summary>1 is one full round. From -1 to 0 the animation before this one goes over into it.</summary>
        public float TimeN;

        public void Update(float deltaTime, NativeList<AnimationHeader> animations)
        {
            if (TimeN < 0)
                TimeN = MathF.Min(TimeN + deltaTime / RampSeconds, 0);
            else
                TimeN += deltaTime / animations[AnimationOffset + AnimationId].Duration;
        }
    }

    /// <summary>The animations of all bundles in two flat lists, for those who play thousands at once.</summary>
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

        /// <summary>Adds a bundle, and tells where its headers begin.</summary>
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

        /// <summary>Where in the picture, from 0 to 1, a figure's moment lies.</summary>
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
