namespace Kelmora.Zombies;

/// <summary>Everything that zombies attack. Strikes are collected, and delivered when the horde's step is over.</summary>
public sealed partial class ZTargetSystem : SystemBase
{
    /// <summary>The width of a cell of targets, in metres.</summary>
    public const int CellSize = 16;

    /// <summary>The target index that stands for no target.</summary>
    public const int NoTarget = -1;

    private readonly List<IZombieTarget?> _callbacks = [];
    private readonly List<TargetSystem.Hit> _delivering = [];

    public ZSystem? ZombieSystem { get; private set; }

    public TargetSystem Targets { get; } = new();

    protected override void OnCreate()
    {
        base.OnCreate();
        ZombieSystem = GetAbove<ZSystem>() ?? World?.ZombieSystem;
        Targets.Allocate();
    }

    protected override void OnDispose()
    {
        Targets.Dispose();
        _callbacks.Clear();
    }

    /// <summary>Adds or removes a target. Returns its index, or -1 when it is not known.</summary>
    /// <param name="id">Chosen by the caller: the instance id of its object.</param>
    public int RegisterTarget(int id, bool enable, IZombieTarget? callback)
    {
        if (!Targets.IsCreated)
            return NoTarget;
        var index = ResolveTargetId(id);
        if (!enable)
        {
            if (index < 0)
                return NoTarget;
            Targets.Free(id, index);
            _callbacks[index] = null;
            ForgetTarget(index);
            return index;
        }
        // A target that registers again keeps its index, and the new callback replaces the old one.
        if (index < 0)
            index = Targets.Take(id);
        while (_callbacks.Count <= index)
            _callbacks.Add(null);
        _callbacks[index] = callback;
        return index;
    }

    /// <summary>The index of a target; -1 when none is registered under the id.</summary>
    public int ResolveTargetId(int id) => Targets.ResolveTargetId(id);

    public void SetTargetData(int targetIndex, in TargetData data) => Targets.SetTargetData(targetIndex, data);

    /// <summary>Tells every target that was struck since the last call. If one of them throws, the others are still told.</summary>
    public void NotifyTargets()
    {
        if (!Targets.IsCreated || Targets.Hits.Count == 0)
            return;
        // A callback may register targets, remove them or strike back.
        _delivering.Clear();
        _delivering.AddRange(Targets.Hits);
        Targets.Hits.Clear();
        foreach (var hit in _delivering)
        {
            if (_callbacks.Count <= hit.TargetIndex || _callbacks[hit.TargetIndex] is not { } callback)
                continue;
            var damage = Targets.TakeDamage(hit.TargetIndex);
            try { callback.TakeDamage(damage, hit.ZombieIndex); }
            catch (Exception error) { Log.Exception(error, callback); }
        }
    }

    /// <summary>Takes the target from all zombies that attack it; otherwise they would attack the next target with this index.</summary>
    private void ForgetTarget(int index)
    {
        if (ZombieSystem is not { Zombies.IsCreated: true } registry)
            return;
        foreach (var attacker in registry.StateManager.TargetRegister.GetValues(index))
            registry.StateManager.SetZombieTarget(attacker, ref registry.Zombies[attacker], NoTarget);
    }

    public static Int2 WorldToCell(Vector2 position) =>
        new((int)MathF.Floor(position.X / CellSize), (int)MathF.Floor(position.Y / CellSize));

    public static Int2 WorldToCell(Vector3 position) => WorldToCell(new Vector2(position.X, position.Z));

    public static ushort WorldToCellId(Vector3 position) => CellToCellId(WorldToCell(position));

    public static ushort CellToCellId(Int2 cell) => unchecked((ushort)(cell.X + 256 * cell.Y));

    public static Int2 CellIdToCell(int id) => new(id & 255, id / 256);

    /// <summary>The middle of the cell, at height 0.</summary>
    public static Vector3 CellToWorld(Int2 cell) => new((cell.X + 0.5f) * CellSize, 0, (cell.Y + 0.5f) * CellSize);

    /// <inheritdoc cref="CellToWorld"/>
    public static Vector3 CellIdToWorld(int id) => CellToWorld(CellIdToCell(id));
}
