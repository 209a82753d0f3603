/*
 * Picks, from the zombies in view, those within range of a radar, and fills matrices and shader
 * data for drawing marks over them. Execute asks IsRevealed about each zombie and appends it to
 * the last batch, opening a new one when that is full. Allocate must run before Radars is filled
 * or Execute is called, and Dispose ends the life of all lists, the radars included.
 */
using Kelmora.Terrain;

namespace Kelmora.Zombies;

public partial class ZombieIndicatorRenderer
{
    /// <summary>Finds the zombies that a radar hears, in batches with room for 256.</summary>
    public sealed class FillIndicesJob
    {
        public const int MaxCountPerBatch = 256;

        private const float Cycle = 60;

        public NativeList<RadarSource> Radars;
        public NativeArray<(ZombieBehaviourFlags Flags, Vector3 Offset)> ReticleTypes;
        public NativeList<Batch> Batches;
        public NativeList<Matrix> RenderMatrices;

        /// <summary>For the shader: the time within a minute, from another start for each, and the seconds since the last hit.</summary>
        public NativeList<Vector4> RenderData;

        public record struct Batch(int StartIndex, int Count, int ReticleId);

        public void Allocate(ReticleData[] reticles)
        {
            // Flags and offsets are copied here, so later changes to the reticles take effect only
            // at the next Allocate.
            ReticleTypes = new(reticles.Length);
            for (var i = 0; i < reticles.Length; i++)
                ReticleTypes[i] = (reticles[i].Flags, reticles[i].Offset);
            Batches = new(32);
            RenderMatrices = new(2048);
            RenderData = new(2048);
            Radars = new(32);
        }

        public void Dispose()
        {
            ReticleTypes.Dispose();
            Batches.Dispose();
            RenderMatrices.Dispose();
            RenderData.Dispose();
            Radars.Dispose();
        }

        public void Execute(NativeList<int> visibleZombies, NativeList<ZombieData> zombies, in LOSSystem.LOSReference sight, in WorldTime time)
        {
            // Cleared before the early return, so that without reticles no batches of the previous
            // frame remain to be drawn.
            Batches.Clear();
            if (ReticleTypes.Length == 0)
                return;
            foreach (var index in visibleZombies)
            {
                ref readonly var zombie = ref zombies[index];
                if (zombie.IsFree || !IsRevealed(new(zombie.Position.X, zombie.Position.Z), sight))
                    continue;
                if (Batches.Length == 0 || Batches[Batches.Length - 1].Count == MaxCountPerBatch)
                {
                    // The start is computed before the batch is added: the third batch, with two
                    // present, starts at slot 512. The two lists are resized afterwards, when the
                    // length includes the new batch.
                    Batches.Add(new(Batches.Length * MaxCountPerBatch, 0, 0));
                    RenderMatrices.Resize(Batches.Length * MaxCountPerBatch);
                    RenderData.Resize(Batches.Length * MaxCountPerBatch);
                }
                // Taken by reference, so that raising Count changes the batch in the list and not
                // a copy.
                ref var batch = ref Batches[Batches.Length - 1];
                var slot = batch.StartIndex + batch.Count++;
                RenderMatrices[slot] =
                    Matrix.Placed(zombie.Position + ReticleTypes[0].Offset, Quaternion.CreateFromAxisAngle(Vector3.UnitY, zombie.Rotation), Vector3.One);
                RenderData[slot] = new(time.GetRepeat(Cycle, index), time.GetTimeSince(zombie.LastHitTimeMS), 0, 0);
            }
        }

        private bool IsRevealed(Vector2 place, in LOSSystem.LOSReference sight)
        {
            for (var i = Radars.Length - 1; i >= 0; i--)
            {
                ref readonly var radar = ref Radars[i];
                // Height is ignored and the rim is excluded: a range of 10 reaches zombies less
                // than 10 away, a range of 0 none. One matching radar is enough, and the cell is
                // looked up only for radars in range that don't reveal discovered land.
                if (Vector2.DistanceSquared(place, radar.PositionXZ) < radar.Range * radar.Range
                    && (radar.RevealInLOS || !sight.GetCellAt(place).IsDiscovered))
                    return true;
            }
            return false;
        }
    }
}
