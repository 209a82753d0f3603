using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>Knows all bases, which one a place belongs to, and which of them are lit.</summary>
public sealed partial class BaseSegmentSystem : SystemBase, ISerializable, BaseSegment.IOnMode
{
    public const int CellSize = 32;

    private const int CellCapacity = 256;
    private const int KeyStride = 256;

    // A place this near to a turret means the turret: it is a step more than the ring around one.
    private const float TurretFoot = 4;

    private readonly List<BaseSegment> _active = [];
    private readonly List<BaseSegment.IOnMode> _modeListeners = [];
    private NativeMultiHashMap<ushort, int> _cells;
    private ResourceSet _passiveIncome;

    /// <summary>All bases; the place in the list is the base's number.</summary>
    public List<BaseSegment> BaseSegments { get; set; } = [];

    /// <summary>Told of a base, and whether it was lit or went dark.</summary>
    public event Action<BaseSegment, bool>? OnSegmentRegistered;

    /// <summary>The lit bases, in the order in which they were lit.</summary>
    public List<BaseSegment> ActiveSegments => _active;

    public int ActiveSegmentCount => _active.Count;

    /// <summary>The first that is dark: those behind it keep their names to themselves.</summary>
    public BaseSegment? NextToWake => BaseSegments.Find(static segment => !segment.IsActivated);

    public override void Initialise(World world)
    {
        base.Initialise(world);
        for (var id = 0; id < BaseSegments.Count; id++)
        {
            var segment = BaseSegments[id];
            if (!segment.IsAlive())
            {
                Log.Warning("Detected null segment", this);
                continue;
            }
            segment.RegisterOnMode(this, true);
            segment.Initialise(world, id);
            var bounds = segment.GetBounds();
            var (min, max) = (WorldToCell(new(bounds.XMin, 0, bounds.YMin)), WorldToCell(new(bounds.XMax, 0, bounds.YMax)));
            for (var z = min.Y; z <= max.Y; z++)
                for (var x = min.X; x <= max.X; x++)
                    _cells.Add(CellToCellId(new(x, z)), id);
        }
    }

    /// <summary>The base that the place lies in.</summary>
    public BaseSegment? GetBaseSegment(Vector3 position)
    {
        if (_cells.IsCreated)
            foreach (var id in _cells.GetValues(WorldToCellId(position)))
                if (BaseSegments[id] is var segment && segment.IsAlive() && segment.Contains(position))
                    return segment;
        return null;
    }

    /// <summary>The lit base nearest to the place.</summary>
    public BaseSegment? GetNearestSegment(Vector3 position)
    {
        BaseSegment? nearest = null;
        var best = float.MaxValue;
        foreach (var segment in _active)
            if (Vector3.DistanceSquared(segment.Position, position) is var distance && distance < best)
                (nearest, best) = (segment, distance);
        return nearest;
    }

    /// <summary>A hostile turret or a plant that stings reaches the place, or comes as near to it as the margin.</summary>
    public bool GetIsDangerous(Vector3 position, float margin)
    {
        foreach (var segment in BaseSegments)
            foreach (var structure in segment.Structures)
                if (GetHostileRange(structure) is > 0 and var range && Vector2.Distance(structure.Position.XZ(), position.XZ()) < range + margin)
                    return true;
        return World?.HasPlantAt(position, margin) == true;
    }

    /// <summary>A hostile turret at whose foot the place lies; of several the nearest. Nobody means to stand there.</summary>
    public ETurret? FindHostileTurret(Vector3 position)
    {
        ETurret? nearest = null;
        var best = TurretFoot;
        foreach (var segment in BaseSegments)
            foreach (var structure in segment.Structures)
                if (GetHostileRange(structure) > 0 && Vector2.Distance(structure.Position.XZ(), position.XZ()) is var distance && distance < best)
                    (nearest, best) = ((ETurret)structure, distance);
        return nearest;
    }

    /// <summary>How far a turret shoots at people; 0 when it does not.</summary>
    private static float GetHostileRange(EBuilding structure) =>
        structure is ETurret { IsHostile: true, HitPoints: > 0 } turret ? turret.GetLevelConfiguration().Range : 0;

    public BaseSegment? FindById(string fileId)
    {
        foreach (var segment in BaseSegments)
            if (segment.IsAlive() && segment.FileId == fileId)
                return segment;
        return null;
    }

    /// <summary>The callback hears at once of every lit base.</summary>
    public void RegisterOnSegmentRegistered(Action<BaseSegment, bool> callback, bool enable)
    {
        foreach (var segment in _active.ToArray())
            callback(segment, enable);
        if (enable)
            OnSegmentRegistered += callback;
        else
            OnSegmentRegistered -= callback;
    }

    /// <summary>Follows the modes of all bases, from now on.</summary>
    public void RegisterOnSegmentMode(BaseSegment.IOnMode listener, bool enable) => _modeListeners.AddRemove(listener, enable);

    public void NotifySegmentMode(BaseSegment segment, BaseSegment.Modes omode, BaseSegment.Modes nmode)
    {
        var isPowered = BaseSegment.GetIsPowered(nmode);
        if (isPowered != BaseSegment.GetIsPowered(omode))
        {
            _active.AddRemove(segment, isPowered);
            OnSegmentRegistered.Each(listener => listener(segment, isPowered));
        }
        if (_modeListeners.Count > 0)
            WatcherList.Tell(_modeListeners, (segment, omode, nmode),
                static (listener, change) => listener.NotifySegmentMode(change.segment, change.omode, change.nmode));
    }

    /// <summary>Pays an income to the player, frame by frame, for as long as it is registered.</summary>
    public void RegisterPassiveIncome(ResourceSet income, bool enable) =>
        _passiveIncome = enable ? _passiveIncome + income : _passiveIncome - income;

    /// <summary>No base looks at its mode while this is open.</summary>
    public StatesHold HoldStates() => new(BaseSegments);

    public readonly struct StatesHold : IDisposable
    {
        private readonly BaseSegment.StateHold[]? _holds;

        internal StatesHold(List<BaseSegment> segments) => _holds = segments.ConvertAll(static segment => segment.HoldState()).ToArray();

        public void Dispose()
        {
            foreach (var hold in _holds ?? [])
                hold.Dispose();
        }
    }

    public void Serialize(JBScope scope)
    {
        if (scope.IsWriting)
        {
            foreach (var segment in BaseSegments)
            {
                if (!segment.IsAlive() || !FileIdExt.IsValidId(segment.FileId))
                    continue;
                using var child = scope.CreateScope(segment.FileId!);
                segment.Serialize(child);
            }
            return;
        }
        while (true)
        {
            using var child = scope.ReadScope(null);
            if (!child.IsValid)
                return;
            if (FindById(child.Name!) is not { } segment)
            {
                Log.Error($"Failed to find base {child.Name}");
                continue;
            }
            try { segment.Serialize(child); }
            catch (Exception error) { Log.Exception(error, segment); }
        }
    }

    public static Int2 WorldToCell(Vector3 position) =>
        new((int)MathF.Floor(position.X / CellSize), (int)MathF.Floor(position.Z / CellSize));

    /// <summary>Repeats every 256 cells: whoever looks up tests the place itself too.</summary>
    public static ushort CellToCellId(Int2 cell) => unchecked((ushort)(KeyStride * cell.Y + cell.X));

    public static ushort WorldToCellId(Vector3 position) => CellToCellId(WorldToCell(position));
    public static Int2 CellIdToCell(ushort id) => new(id % KeyStride, id / KeyStride);
    public static Vector3 CellToWorld(Int2 cell) => new((cell.X + 0.5f) * CellSize, 0, (cell.Y + 0.5f) * CellSize);
    public static Vector3 CellIdToWorld(ushort id) => CellToWorld(CellIdToCell(id));

    protected override void OnCreate()
    {
        _cells = new NativeMultiHashMap<ushort, int>(CellCapacity);
        base.OnCreate();
    }

    protected override void OnDispose() => _cells.Dispose();
}
