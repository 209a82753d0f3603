namespace Kelmora.Zombies;

/// <summary>Everything that zombies go for. Strikes are collected, and delivered when the horde's step is over.</summary>
public sealed partial class ZTargetSystem : SystemBase
{
    /// <summary>World units to a cell of targets.</summary>
    public const int CellSize = 16;

    /// <summary>In place of a target index.</summary>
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

    /// <summary>Gives the target's index, -1 when it is not known.</summary>
    /// <param name="id">Of the caller's choosing: the instance id of its object.</param>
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
        // Who registers again keeps his place, and is told of by the new callback.
        if (index < 0)
            index = Targets.Take(id);
        while (_callbacks.Count <= index)
            _callbacks.Add(null);
        _callbacks[index] = callback;
        return index;
    }

    /// <summary>-1 when nobody registered under the id.</summary>
    public int ResolveTargetId(int id) => Targets.ResolveTargetId(id);

    public void SetTargetData(int targetIndex, in TargetData data) => Targets.SetTargetData(targetIndex, data);

    /// <summary>Tells everybody who was struck since the last time. A target that fails keeps nobody else waiting.</summary>
    public void NotifyTargets()
    {
        if (!Targets.IsCreated || Targets.Hits.Count == 0)
            return;
        // Whoever is told may register, leave or strike back.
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

    /// <summary>Takes a target from all who are after it: nobody takes the next one with this index for the old one.</summary>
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
