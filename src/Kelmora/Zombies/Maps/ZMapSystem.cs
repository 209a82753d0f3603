using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>Where each zombie is, what draws the horde, and what stands in its way.</summary>
public sealed partial class ZMapSystem : SystemBase
{
    /// <summary>The width of a ground cell, in metres.</summary>
    public const int CellSize = 8;

    /// <summary>Lures fade unless this is 0.</summary>
    public int ZombieSpawnDecayRate = 256;

    /// <summary>How much the lures fade each half second; see <see cref="ZombieInfluenceMaps.Decay"/>.</summary>
    public int ZombieLureDecayRate = 512;

    private const float DecaysPerSecond = 2;

    // This many steps of fading empty every cell, however full.
    private const int MostDecays = 200;

    private ZSystem? _registry;
    private TimeSpan? _lastDecay;
    private uint _random = 1;

    public ZombiesMapData ZombieMap { get; } = new();
    public ZombieInfluenceMaps InfluenceMaps { get; } = new();
    public ZombieObstructions ObstructionsMap { get; } = new();

    protected override void OnCreate()
    {
        base.OnCreate();
        ObstructionsMap.Allocate();
        _registry = GetAbove<ZSystem>() ?? World?.ZombieSystem;
        if (_registry is null)
            return;
        _registry.OnZombieRegistered += Zombie_Registered;
        _registry.OnZombiesMoved += Zombies_Moved;
    }

    public override void Initialise(World world)
    {
        base.Initialise(world);
        var size = world.Size;
        InfluenceMaps.Allocate(new Int2(((int)size.X + CellSize - 1) / CellSize, ((int)size.Y + CellSize - 1) / CellSize));
    }

    protected override void OnDispose()
    {
        if (_registry is not null)
        {
            _registry.OnZombieRegistered -= Zombie_Registered;
            _registry.OnZombiesMoved -= Zombies_Moved;
        }
        ObstructionsMap.SafeDispose();
        InfluenceMaps.SafeDispose();
    }

    protected override void OnUpdate(in WorldTime time)
    {
        var from = _lastDecay ?? time.Time0;
        _lastDecay = time.Time1;
        var ticks = Math.Min(GetRateTicks(from.TotalSeconds, time.Time1.TotalSeconds, DecaysPerSecond, 0), MostDecays);
        if (ticks <= 0)
            return;
        var luck = RandomSequence.Step(_random++);
        if (ZombieSpawnDecayRate != 0)
            InfluenceMaps.DecayLure((uint)(ticks * ZombieLureDecayRate), luck);
    }

    /// <summary>Creates one of the usual zombies at a place, and returns its packed id.</summary>
    public uint SpawnZombieAt(Vector3 position)
    {
        if (_registry is null)
            return ZSystem.InvalidZombieId;
        var seed = _registry.ZombieSpawnSystem?.DefaultSpawnZombies is { } usual ? _registry.CreateZombieSeed(usual) : 0;
        var index = _registry.AddZombie(position, 0, seed);
        return index < 0 ? ZSystem.InvalidZombieId : _registry.PackZombieId(index);
    }

    /// <summary>Adds a lure that draws the horde: that of a base, an event or a thing.</summary>
    public void AppendInfluenceEventLure(Vector3 position, Vector2 bias, float toCtr, float range) =>
        InfluenceMaps.AppendLure(position, bias, toCtr, range);

    private void Zombie_Registered(int index, bool enable)
    {
        ref readonly var zombie = ref _registry!.Zombies[index];
        if (enable)
            ZombieMap.Put(index, zombie.Position, zombie.IsDead);
        else
            ZombieMap.Remove(index);
    }

    private void Zombies_Moved(ZSystem.MovedZombies moved)
    {
        var zombies = _registry!.Zombies.AsSpan();
        foreach (var move in moved.Moves)
            if (!zombies[move.Index].IsFree)
                ZombieMap.Put(move.Index, zombies[move.Index].Position, zombies[move.Index].IsDead);
    }
}
