using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>Lines on the ground that zombies don't cross: fences, and the outlines of buildings that they attack.</summary>
public sealed partial class ZombieObstructions
{
    private const int MaxId = 9999;
    private const int Capacity = 32;
    private const int MostLegs = 40;

    private static readonly float CellSize2 = ZMapSystem.CellSize * ZMapSystem.CellSize;

    /// <summary>The obstructions by id, which is the index of the target that owns the obstruction.</summary>
    public NativeList<Obstruction> Obstructions;

    /// <summary>From ground cells to obstruction ids.</summary>
    public NativeMultiHashMap<ushort, int> ObstructionsMap;

    /// <summary>The points of all obstructions.</summary>
    public NativeSparseArray<Vector2> Points;

    // How many registrations lie in a cell or beside it. Most zombies are far from every fence, and need no search.
    private readonly ushort[] _near = new ushort[1 << 16];

    public bool IsCreated => Obstructions.IsCreated;

    public void Allocate()
    {
        Obstructions.Allocate(Capacity);
        ObstructionsMap.Allocate(256);
        Points = new NativeSparseArray<Vector2>(Capacity);
    }

    public void SafeDispose()
    {
        Obstructions.SafeDispose();
        ObstructionsMap.SafeDispose();
        Points.SafeDispose();
        Array.Clear(_near);
    }

    /// <summary>Whether an obstruction may be within a cell's length.</summary>
    public bool IsNear(Vector2 position) => _near[ZMapSystem.CellToCellId(ZMapSystem.WorldToCell(position))] != 0;

    public void AllocateObstruction(int obstructionId, bool isClosedPolygon)
    {
        if (obstructionId is < 0 or > MaxId || !IsCreated)
        {
            Log.Error("Invalid obstruction id");
            return;
        }
        while (Obstructions.Length <= obstructionId)
            Obstructions.Add(Obstruction.Invalid);
        DestroyObstruction(obstructionId);
        Obstructions[obstructionId] = new Obstruction
        {
            Range = new RectInt(0, 0, -1, -1), IsClosedPolygon = isClosedPolygon, ObstructionId = obstructionId,
        };
    }

    /// <summary>Room for the points of an obstruction, which the caller fills in.</summary>
    public NativeArray<Vector2> RequireObstructionPoints(int obstructionId, int pointCount)
    {
        if (!IsTaken(obstructionId))
            return new NativeArray<Vector2>(pointCount);
        ref var obstruction = ref Obstructions[obstructionId];
        if (obstruction.Points.length != pointCount)
        {
            if (obstruction.Points.length > 0)
                Points.Return(ref obstruction.Points);
            obstruction.Points = pointCount > 0 ? Points.Allocate(pointCount) : default;
        }
        return Points.Slice(obstruction.Points);
    }

    public ReadOnlySpan<Vector2> GetObstructionPoints(int obstructionId, out bool isClosed)
    {
        isClosed = false;
        if (!IsTaken(obstructionId))
            return default;
        ref readonly var obstruction = ref Obstructions[obstructionId];
        isClosed = obstruction.IsClosedPolygon;
        return Points.Items.AsSpan().Slice(obstruction.Points.start, obstruction.Points.length);
    }

    /// <summary>Files an obstruction under the cells that its points span.</summary>
    public void CalculateRange(int obstructionId)
    {
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var point in GetObstructionPoints(obstructionId, out _))
        {
            if (float.IsNaN(point.X + point.Y))
                continue;
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
        }
        if (!IsTaken(obstructionId) || min.X > max.X)
            return;
        Int2 from = ZMapSystem.WorldToCell(min), to = ZMapSystem.WorldToCell(max);
        SetObstructionRange(obstructionId, new RectInt(from.X, from.Y, to.X - from.X, to.Y - from.Y));
    }

    public void SetObstructionRange(int obstructionId, RectInt range)
    {
        ref var obstruction = ref Obstructions[obstructionId];
        RegisterObstructionToMap(obstruction.Range, obstructionId, false);
        RegisterObstructionToMap(range, obstructionId, true);
        obstruction.Range = range;
    }

    /// <summary>
    /// Adds an obstruction to every cell of a range, its last row and column included, or removes it. A negative size covers nothing.
    /// </summary>
    public void RegisterObstructionToMap(RectInt range, int obstructionId, bool enable)
    {
        if (range.Width < 0 || range.Height < 0)
            return;
        for (var z = range.YMin; z <= range.YMin + range.Height; z++)
            for (var x = range.XMin; x <= range.XMin + range.Width; x++)
            {
                var cell = ZMapSystem.CellToCellId(new Int2(x, z));
                if (enable)
                    ObstructionsMap.Add(cell, obstructionId);
                else
                    ObstructionsMap.Remove(cell, obstructionId);
                for (var nz = z - 1; nz <= z + 1; nz++)
                    for (var nx = x - 1; nx <= x + 1; nx++)
                        _near[ZMapSystem.CellToCellId(new Int2(nx, nz))] += enable ? (ushort)1 : ushort.MaxValue;
            }
    }

    public void DestroyObstruction(int obstructionId)
    {
        if (!IsTaken(obstructionId))
            return;
        ref var obstruction = ref Obstructions[obstructionId];
        RegisterObstructionToMap(obstruction.Range, obstructionId, false);
        if (obstruction.Points.length > 0)
            Points.Return(ref obstruction.Points);
        obstruction = Obstruction.Invalid;
    }

    private bool IsTaken(int obstructionId) =>
        (uint)obstructionId < (uint)Obstructions.Length && Obstructions[obstructionId].ObstructionId >= 0;
}
