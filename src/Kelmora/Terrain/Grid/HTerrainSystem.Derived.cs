using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>What follows from the stored cells: both sides of every cliff, and where units can walk.</summary>
public partial class HTerrainSystem
{
    private const int DerivedBatch = 1024;

    /// <summary>Raw heights at or below this are too deep to walk in.</summary>
    private const int DeepestGround = -65;

    /// <summary>Completes a terrain whose cells have just been read. The search for ways goes on in the background.</summary>
    public void LoadFinalize()
    {
        var cliffs = new UpdateDerivedJob { HeightMap = HeightMap }.ScheduleBatch(HeightMap.Grid.CellCount, DerivedBatch);
        _findWays = new FindWaysJob { Obstacles = CreateNavJob(1) }.Schedule(cliffs);
        cliffs.Complete();
    }

    /// <summary>Makes every cliff known to the cells on both of its sides.</summary>
    public void UpdateDerivedData() => new UpdateDerivedJob { HeightMap = HeightMap }.Execute(0, HeightMap.Grid.CellCount);

    /// <summary>Blocks the cells that the ground itself makes impassable. A delta of -1 takes that back.</summary>
    public void RegisterToNavMap(int delta) => CreateNavJob(delta).Execute();

    /// <summary>Brings the distances to blocked cells up to date.</summary>
    public void UpdateNav()
    {
        if (NavMap.RequiresResolve)
            NavMap.ResolveStack();
    }

    private RegisterToNavJob CreateNavJob(int delta) =>
        new() { HeightMap = HeightMap, TypeData = TypeData, NavMap = NavMap, Delta = delta };

    /// <summary>
    /// Tells each cell which of its sides are cliffs. The job reads them from the neighbours, so that batches never write into each other's
    /// cells.
    /// </summary>
    private struct UpdateDerivedJob : IJobBatch
    {
        public HeightData.Unsafe HeightMap;

        public readonly void Execute(int start, int count)
        {
            for (var index = start; index < start + count; index++)
            {
                var cell = HeightMap.FromIndex(index);
                ref var cliff = ref HeightMap.CliffCells[index];
                var mask = (int)(cliff.Mask | cliff.MaskTop);
                for (var i = 0; i < PointH.Directions.Length; i++)
                {
                    var neighbour = cell + PointH.Directions.Points[i];
                    if (HeightMap.IsInBounds(neighbour))
                        mask |= ((int)HeightMap.CliffCells[HeightMap.ToIndex(neighbour)].MaskTop >> ((i + 3) % 6) & 1) << i;
                }

                cliff.Mask = (PointH.Directions.Mask)mask;
            }
        }
    }

    private struct FindWaysJob : IJob
    {
        public RegisterToNavJob Obstacles;

        public readonly void Execute()
        {
            Obstacles.Execute();
            Obstacles.NavMap.ResolveStack();
        }
    }

    private struct RegisterToNavJob : IJob
    {
        public HeightData HeightMap;
        public TerrainTypeData TypeData;
        public NavData NavMap;
        public int Delta;

        public readonly void Execute()
        {
            if (!NavMap.IsCreated)
                return;

            for (var index = 0; index < HeightMap.HeightCells.Length; index++)
            {
                var reasons = 0;
                if ((TypeData.GetTypeById(HeightMap.TypeCells[index].Id).Type & TerrainType.Flags.FlagImpassable) != 0)
                    reasons++;
                if (HeightMap.CliffCells[index].Mask != 0)
                    reasons++;
                if (HeightMap.HeightCells[index].Height <= DeepestGround)
                    reasons++;

                for (; reasons > 0; reasons--)
                    NavMap.MarkObstacle(HeightMap.FromIndex(index), Delta);
            }
        }
    }
}
