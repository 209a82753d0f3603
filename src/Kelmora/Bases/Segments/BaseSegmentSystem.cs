using System.Linq;
using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>Knows all bases, which base a place belongs to, and which bases are lit.</summary>
public sealed partial class BaseSegmentSystem : SystemBase, ISerializable, BaseSegment.IOnMode
{
    public const int CellSize = 32;

    private const int CellCapacity = 256;
    private const int KeyStride = 256;

    // A place within this many metres of a turret counts as the turret itself: one more than the radius of the ring around it.
    private const float TurretFoot = 4;

    private readonly List<BaseSegment> _active = [];
    private readonly List<BaseSegment.IOnMode> _modeListeners = [];
    private NativeMultiHashMap<ushort, int> _cells;
    private ResourceSet _passiveIncome;

    /// <summary>All bases. The index in the list is the id of the base.</summary>
    public List<BaseSegment> BaseSegments { get; set; } = [];

    /// <summary>Raised with a base, and true when it was lit or false when it went dark.</summary>
    public event Action<BaseSegment, bool>? OnSegmentRegistered;

    /// <summary>The lit bases, in the order in which they were lit.</summary>
    public List<BaseSegment> ActiveSegments => _active;

    public int ActiveSegmentCount => _active.Count;

    /// <summary>The first base that was never lit. The names of the bases after it are still hidden from the player.</summary>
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

    /// <summary>The base that a place lies in; null outside all bases.</summary>
    public BaseSegment? GetBaseSegment(Vector3 position)
    {
        if (_cells.IsCreated)
            foreach (var id in _cells.GetValues(WorldToCellId(position)))
                if (BaseSegments[id] is var segment && segment.IsAlive() && segment.Contains(position))
                    return segment;
        return null;
    }

    /// <summary>The lit base nearest to a place.</summary>
    public BaseSegment? GetNearestSegment(Vector3 position)
    {
        BaseSegment? nearest = null;
        var best = float.MaxValue;
        foreach (var segment in _active)
            if (Vector3.DistanceSquared(segment.Position, position) is var distance && distance < best)
                (nearest, best) = (segment, distance);
        return nearest;
    }

    /// <summary>Whether a hostile turret or a plant that stings reaches a place, or comes as near to it as the margin.</summary>
    public bool GetIsDangerous(Vector3 position, float margin)
    {
        foreach (var segment in BaseSegments)
            foreach (var structure in segment.Structures)
                if (GetHostileRange(structure) is > 0 and var range && Vector2.Distance(structure.Position.XZ(), position.XZ()) < range + margin)
                    return true;
        return World?.HasPlantAt(position, margin) == true;
    }

    /// <summary>
    /// The nearest hostile turret within a few steps of a place. A unit that is sent there is meant to attack the turret.
    /// </summary>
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

    /// <summary>How far a turret shoots at people; 0 when it doesn't shoot at them.</summary>
    private static float GetHostileRange(EBuilding structure) =>
        structure is ETurret { IsHostile: true, HitPoints: > 0 } turret ? turret.GetLevelConfiguration().Range : 0;

    public BaseSegment? FindById(string fileId)
    {
        foreach (var segment in BaseSegments)
            if (segment.IsAlive() && segment.FileId == fileId)
                return segment;
        return null;
    }

    /// <summary>Adds a callback for bases that are lit or go dark. It is called at once for each base that is lit.</summary>
    public void RegisterOnSegmentRegistered(Action<BaseSegment, bool> callback, bool enable)
    {
        foreach (var segment in _active.ToArray())
            callback(segment, enable);
        if (enable)
            OnSegmentRegistered += callback;
        else
            OnSegmentRegistered -= callback;
    }

    /// <summary>Adds a listener for the modes of all bases. It is told only of later changes.</summary>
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

    /// <summary>Adds an income that the player gets in each frame, or removes it again.</summary>
    public void RegisterPassiveIncome(ResourceSet income, bool enable) =>
        _passiveIncome = enable ? _passiveIncome + income : _passiveIncome - income;

    /// <summary>Keeps all bases from checking their modes until the hold is disposed.</summary>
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
            // The bases are lit again in the order in which they are read.
            foreach (var segment in _active.Union(BaseSegments))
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

    /// <summary>The id of a cell. Ids repeat every 256 cells, so a lookup has to check the place itself as well.</summary>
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
