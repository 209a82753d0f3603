using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Bases;

// Finds where a building fits, and the cells that it covers.
public sealed partial class BaseBuildArea
{
    private const int Fits = int.MinValue;
    private const int NeverAgain = 10_000_000;
    private const int NoSuchRow = 100_000;

    private readonly Dictionary<EBuilding, (RectInt Rect, int Orientation, BuildingType Type)> _occupied = new(ReferenceEqualityComparer.Instance);

    /// <summary>The place where a building fits, nearest to the one that was asked for.</summary>
    public readonly record struct LocationData(Vector3 Position, int Rotation, float Distance2)
    {
        public bool IsValid => Distance2 != float.MaxValue;
    }

    public bool CanBuildType(EBuilding building) => string.IsNullOrEmpty(Keyword) || building.Type?.HasKeyword(Keyword) == true;

    /// <summary>
    /// The cells that a building covers around a centre. A building with an even side has its centre between two cells.
    /// </summary>
    public RectInt GetBuildingRect(EBuilding building, Vector2 centre, int rotation, out Vector2 offset)
    {
        var bounds = building.LocalBounds;
        var size = (rotation & 1) == 0 ? new Vector2(bounds.Width, bounds.Height) : new Vector2(bounds.Height, bounds.Width);
        offset = new(GetOffset(size.X), GetOffset(size.Y));
        var min = bounds.Center - size / 2 + offset;
        var max = min + size;
        var shift = LocalToGrid(centre - offset);
        return FromBounds(Ceiling(min.X) + shift.X, Ceiling(min.Y) + shift.Y, Ceiling(max.X) + shift.X, Ceiling(max.Y) + shift.Y);

        static float GetOffset(float side) => ((int)MathF.Round(side - 1) & 1) != 0 ? 0.5f : 0;
    }

    public RectInt GetBuildingRect(EBuilding building, Vector2 centre, int rotation) => GetBuildingRect(building, centre, rotation, out _);

    /// <summary>Finds the nearest place where the building fits, at a given quarter turn.</summary>
    public LocationData GetNearestValidLocation(EBuilding building, Vector3 position, int orientation)
    {
        var wanted = Transform.PointToLocal(position).XZ();
        var rect = GetBuildingRect(building, default, orientation, out var offset);
        var (best, distance) = (wanted, float.MaxValue);
        for (var i = 0; i < _rows.Length; i++)
        {
            var row = _rows[i];
            var end = row.EndX + rect.Width + Math.Min(1 - rect.XMax, 0) - 1;
            for (var x = row.StartX - rect.Width + Math.Max(-rect.XMin, 0) + 1; x < end;)
            {
                var next = EstimateObstructionX(new(x, RowStartY + i), orientation, rect, building.Type);
                if (next != Fits)
                {
                    x = next;
                    continue;
                }
                var centre = new Vector2(x, RowStartY + i) - offset;
                var away = Vector2.DistanceSquared(centre, wanted);
                if (away < distance)
                    (best, distance) = (centre, away);
                x++;
            }
        }
        return new(Transform.PointToWorld(new(best.X, 0, best.Y)), orientation, distance);
    }

    /// <summary>Returns the smallest int when the building fits there, else the next x in the row to try.</summary>
    public int EstimateObstructionX(Int2 position, int orientation, RectInt rect, BuildingType? type)
    {
        var size = new Int2(rect.Width, rect.Height);
        for (var y = 0; y < rect.Height; y++)
        {
            var index = GetRowI(position.Y + rect.YMin + y);
            if (index < 0 || index >= _rows.Length)
                return NoSuchRow;
            var row = _rows[index];
            if (position.X + rect.XMax < row.StartX)
                return row.StartX - rect.XMax;
            if (row.EndX < position.X + rect.XMin)
                return NeverAgain;
            for (var x = 0; x < rect.Width; x++)
            {
                var cell = position.X + rect.XMin + x;
                if (!Covers(type, new(x, y), size, orientation))
                    continue;
                if (cell >= row.StartX && cell < row.EndX && _cells[row.StartI + cell - row.StartX].IsEmpty)
                    continue;
                return cell < row.EndX ? position.X + 1 : NeverAgain;
            }
        }
        return Fits;
    }

    /// <summary>Marks the cells under a building as occupied, or frees them.</summary>
    public void RegisterBuilding(EBuilding building, bool enable)
    {
        if ((building as EBuildingConstruction)?.Instance?.Type is { } type || (type = building.Type) is not null)
            Mark(GetFootprint(building, out var orientation), orientation, type, enable);
    }

    /// <summary>
    /// Marks the cells that a building covers, or frees the same cells when the building leaves, even if it has changed
    /// meanwhile.
    /// </summary>
    private void Occupy(EBuilding building, bool enable)
    {
        if (enable)
        {
            if (((building as EBuildingConstruction)?.Instance?.Type ?? building.Type) is not { } type || _occupied.ContainsKey(building))
                return;
            var rect = GetFootprint(building, out var orientation);
            _occupied[building] = (rect, orientation, type);
            Mark(rect, orientation, type, true);
        }
        else if (_occupied.Remove(building, out var taken))
        {
            Mark(taken.Rect, taken.Orientation, taken.Type, false);
        }
    }

    /// <summary>The orientation of a building on this ground, in quarter turns.</summary>
    public int GetOrientation(EBuilding building) => GetOrientation(Transform.DirectionToLocal(building.Transform.Forward).XZ());

    private RectInt GetFootprint(EBuilding building, out int orientation)
    {
        orientation = GetOrientation(building);
        return GetBuildingRect(building, Transform.PointToLocal(building.Position).XZ(), orientation);
    }

    private void Mark(RectInt rect, int orientation, BuildingType type, bool enable)
    {
        var size = new Int2(rect.Width, rect.Height);
        for (var y = 0; y < rect.Height; y++)
            for (var x = 0; x < rect.Width; x++)
            {
                var index = FindIndex(rect.XMin + x, rect.YMin + y);
                if (index < 0 || !Covers(type, new(x, y), size, orientation))
                    continue;
                if (_cells[index].IsValid)
                    _cells[index].State += (sbyte)(enable ? 1 : -1);
                else
                    Log.Error("Attempted to write to invalid build cell", this);
            }
    }

    private static bool Covers(BuildingType? type, Int2 cell, Int2 size, int orientation)
    {
        var own = ApplyRotation(cell, size, orientation);
        return type?.GetCell(new PointH(own.X, own.Y)) ?? true;
    }
}
