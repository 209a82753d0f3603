using Kelmora.Mathematics;

namespace Kelmora.Terrain;

public static partial class HTerrainMaps
{
    /// <summary>
    /// Darkens sheltered ground. Sweeps cross the terrain in several directions, and every cell loses light by the
    /// horizon it sees behind it.
    /// </summary>
    public struct UpdateAOJob : IJob
    {
        private const int MaxQuality = 12;

        // The sweeps before this one go toward the six neighbours of a cell, the others between two of them.
        private const int FirstComplex = 7;

        // Neighbouring lines write neighbouring bytes, which is slow when several cores do it.
        private const int MinLines = 32;

        public HTerrainSystem.HeightData HeightMap;

        /// <summary>The light of every cell, 255 in the open.</summary>
        public NativeArray<byte> AOValue;
        public float Intensity;

        /// <summary>The number of directions, up to 12.</summary>
        public int Quality;

        /// <summary>The way of a sweep in half columns and rows.</summary>
        public static Int2 GetStep(int number) => number switch
        {
            1 => new(-1, -1),
            2 => new(-1, 1),
            3 => new(2, 0),
            4 => new(1, 1),
            5 => new(1, -1),
            6 => new(-2, 0),
            7 => new(3, 1),
            8 => new(-3, 1),
            9 => new(3, -1),
            10 => new(-3, -1),
            11 => new(0, 2),
            12 => new(0, -2),
            _ => default,
        };

        /// <summary>Runs all sweeps on one thread.</summary>
        public readonly void Execute()
        {
            new ClearAOJob { AOValues = AOValue }.Execute();
            for (var number = 1; number <= Math.Min(Quality, MaxQuality); number++)
            {
                if (number < FirstComplex)
                    FillAO(GetStep(number));
                else
                    FillAOC(GetStep(number));
            }
        }

        public readonly JobHandle ScheduleClear(JobHandle dependency) =>
            new ClearAOJob { AOValues = AOValue }.ScheduleBatchBetter(AOValue.Length, 1, dependency);

        /// <summary>Schedules one sweep, 0 to 11. Each must come after the one before, since all darken the same cells.</summary>
        public readonly JobHandle ScheduleIteration(int i, JobHandle dependency) => i switch
        {
            < 0 or >= MaxQuality => dependency,
            < FirstComplex - 1 => ScheduleSimple(GetStep(i + 1), dependency),
            _ => ScheduleComplex(GetStep(i + 1), dependency),
        };

        public readonly JobHandle ScheduleSimple(Int2 step, JobHandle dependency)
        {
            var generator = CreateSimple(step);
            return generator.ScheduleBatchBetter(generator.YCount, MinLines, dependency);
        }

        /// <summary>Schedules a sweep between neighbours. Its lines share cells, so one worker takes them all.</summary>
        public readonly JobHandle ScheduleComplex(Int2 step, JobHandle dependency)
        {
            var generator = CreateComplex(step);
            return generator.ScheduleBatch(generator.YCount, generator.YCount, dependency);
        }

        public readonly AOGeneratorSimple CreateSimple(Int2 step) =>
            new() { hpixels = AOValue, heightmap = HeightMap, factor = Intensity / Quality, step = step };

        public readonly AOGeneratorComplex CreateComplex(Int2 step)
        {
            var generator = new AOGeneratorComplex { hpixels = AOValue, heightmap = HeightMap, factor = Intensity / Quality, step = step };
            generator.Initialise();
            return generator;
        }

        public readonly void FillAO(Int2 step)
        {
            var generator = CreateSimple(step);
            generator.Execute(0, generator.YCount);
        }

        public readonly void FillAOC(Int2 step)
        {
            var generator = CreateComplex(step);
            generator.Execute(0, generator.YCount);
        }
    }

    /// <summary>Gives every cell full light.</summary>
    public struct ClearAOJob : IJobBatch
    {
        public NativeArray<byte> AOValues;

        public readonly void Execute() => Execute(0, AOValues.Length);

        public readonly void Execute(int start, int count) => AOValues.AsSpan(start, count).Fill(255);
    }

    /// <summary>Puts the light of the cells into the height picture.</summary>
    public struct FillAOJob : IJobBatch
    {
        public NativeArray<byte> AOValues;
        public NativeArray<Color32> Hpixels;

        public readonly void Execute() => Execute(0, AOValues.Length);

        public readonly void Execute(int start, int count)
        {
            for (var i = start; i < start + count; i++)
                Hpixels[i] = Hpixels[i] with { A = (byte)(AOValues[i] & 0xFC) };
        }
    }
}
