using Kelmora.Rendering;

namespace Kelmora.Zombies;

public partial class ZombieBatchRenderer
{
    /// <summary>Sorts the zombies in view into batches of one kind, each with room for 256.</summary>
    public sealed class FillIndicesJob
    {
        public const int MaxCountPerBatch = 256;

        // Seconds after its death at which a zombie has faded away, and how much of it fades in a second.
        private const float FadeEnd = 2, FadeRate = 2;

        // The larger this is, the sooner zombies that began an animation together are out of step; here after about three rounds.
        private const float OutOfStep = 0.35f;

        // For animations that are played once: they begin and end together. From 2 on, some zombies would move backwards in between.
        private const float OutOfStepOnce = 1.6f;

        public NativeList<Batch> Batches;
        public NativeList<Matrix> RenderMatrices;

        /// <summary>
        /// For the shader: the place in the animations' picture, the seconds since the zombie was hit, and how much of it is left.
        /// </summary>
        public NativeList<Vector4> RenderData;

        public int TemplateCount;

        private int[] _current = [];

        public record struct Batch(int StartIndex, int Count, int TemplateId);

        public void Allocate()
        {
            Batches = new(32);
            RenderMatrices = new(4096);
            RenderData = new(4096);
        }

        public void Dispose()
        {
            Batches.Dispose();
            RenderMatrices.Dispose();
            RenderData.Dispose();
        }

        public void Execute(NativeList<int> visibleZombies, NativeList<ZombieData> zombies, NativeList<AnimationBundle.AnimationState> animationStates,
            in AnimationBundle.NativeAnimationData animationData, in WorldTime time)
        {
            Batches.Clear();
            if (_current.Length < TemplateCount)
                _current = new int[TemplateCount];
            Array.Fill(_current, -1);
            foreach (var index in visibleZombies)
            {
                ref readonly var zombie = ref zombies[index];
                // The zombie may have been removed since the camera looked.
                if (zombie.IsFree || zombie.TemplateId >= TemplateCount)
                    continue;
                ref var current = ref _current[zombie.TemplateId];
                if (current < 0 || Batches[current].Count == MaxCountPerBatch)
                {
                    current = Batches.Length;
                    Batches.Add(new(current * MaxCountPerBatch, 0, zombie.TemplateId));
                    RenderMatrices.Resize(Batches.Length * MaxCountPerBatch);
                    RenderData.Resize(Batches.Length * MaxCountPerBatch);
                }
                ref var batch = ref Batches[current];
                var slot = batch.StartIndex + batch.Count++;
                RenderMatrices[slot] = Place(zombie);
                var left = zombie.IsDead ? Math.Clamp((FadeEnd - zombie.GetTimeSinceBehaviour(time)) * FadeRate, 0, 1) : 1;
                RenderData[slot] = new(Resolve(animationStates[index], zombie, animationData), zombie.GetTimeSinceHit(time), left, 0);
            }
        }

        private static float LuckOf(in ZombieData zombie) => (zombie.Seed >> ZSystem.TemplateBitSize) % 4095 / 4096f + 1 / 4096f;

        private static Matrix Place(in ZombieData zombie)
        {
            var (sin, cos) = MathF.SinCos(zombie.Rotation);
            // The last row carries a random number, by which the shader makes each zombie look different.
            return Matrix.FromColumns(new(cos, 0, -sin, 0), new(0, 1, 0, LuckOf(zombie)), new(sin, 0, cos, 0), new(zombie.Position, 1));
        }

        /// <summary>The frame of the animation that a zombie shows. Those that began together drift apart, so that no two walk in step.</summary>
        private static float Resolve(AnimationBundle.AnimationState state, in ZombieData zombie, in AnimationBundle.NativeAnimationData animations)
        {
            if (animations.Animations.Length == 0)
                return 0;
            var luck = LuckOf(zombie) - 0.5f;
            if (state.TimeN > 0 && animations.Animations[state.AnimationOffset + state.AnimationId].WrapMode == (int)WrapMode.Loop)
                state.TimeN += luck * (1 - MathF.Exp(-OutOfStep * state.TimeN));
            else if (state.TimeN is > 0 and < 1)
                state.TimeN += luck * OutOfStepOnce * state.TimeN * (1 - state.TimeN);
            return animations.ResolveFrame(state);
        }
    }
}
