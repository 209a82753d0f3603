using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Terrain;

namespace Kelmora.Zombies;

/// <summary>
/// One thing that zombies do. In each step the registry lets every behaviour in turn pass over all its zombies; the changes
/// that the pass has asked for are made right after it.
/// </summary>
public abstract partial class ZombieBehaviourSystem : Component
{
    /// <summary>The mask of all areas of the ground.</summary>
    public const int ZombieAreaMask = ZSystem.ZombieAreaMask;

    private const int CoarseTicks = 16;

    private static readonly ProfilerMarker CommitMarker = new("Commit");

    /// <summary>The id, from 0 to 15; behaviours are stepped in this order.</summary>
    public int BehaviourId;

    /// <summary>Played for the zombies that have this behaviour.</summary>
    public AudioClipBundle? Sounds;

    /// <summary>The zombies that have this behaviour, by record index.</summary>
    protected readonly ZombieSet zombies = new();

    protected readonly ZombieMutables mutables = new();

    private readonly List<Vector3> _corners = [];
    private ProfilerMarker? _marker;

    public World? World { get; private set; }
    public ZSystem? ZombieSystem { get; private set; }
    public HTerrainData? TerrainSystem { get; private set; }
    public ZMapSystem? ZombieMapSystem { get; private set; }
    public ZTargetSystem? ZombieTargetSystem { get; private set; }
    public ZDirectorSystem? ZombieDirectorSystem { get; private set; }

    /// <summary>True when a zombie can't be interrupted while it is in this behaviour.</summary>
    protected virtual bool IsUninterruptable => false;

    /// <summary>Called when a zombie begins or ends this behaviour.</summary>
    /// <param name="zombie">The zombie's record, or the caller's copy of it.</param>
    public virtual void RegisterZombie(int index, ref ZombieData zombie, bool enable)
    {
        if (enable)
            zombies.Add(index);
        else
            zombies.Remove(index);
        if (IsUninterruptable)
            ZombieSystem?.SetFlag(index, ref zombie, ZombieFlags.Uninterruptable, enable);
    }

    /// <summary>Called when the world starts.</summary>
    public virtual void Initialise() { }

    public void Step(in WorldTime time)
    {
        _marker ??= new ProfilerMarker(SceneObject.Name);
        using (_marker.Sample())
            OnUpdate(time);
    }

    protected sealed override void OnCreate()
    {
        World = GetAbove<World>();
        OnBegin();
    }

    protected sealed override void OnDestroy() => OnDispose();

    /// <summary>Called when the behaviour is created below its world. An override has to call the base.</summary>
    protected virtual void OnBegin()
    {
        ZombieSystem = World?.ZombieSystem ?? GetAbove<ZSystem>();
        TerrainSystem = World?.TerrainSystem;
        ZombieMapSystem = ZombieSystem?.ZombieMapSystem;
        ZombieTargetSystem = ZombieSystem?.ZombieTargetSystem;
        ZombieDirectorSystem = ZombieSystem?.ZombieDirectorSystem;
        mutables.Allocate();
        mutables.MovedData.Map = ZombieMapSystem?.ZombieMap;
        ZombieSystem?.RegisterBehaviour(this, true);
    }

    protected virtual void OnDispose()
    {
        ZombieSystem?.RegisterBehaviour(this, false);
        zombies.Clear();
        mutables.Dispose();
        ZombieSystem = null;
    }

    protected virtual void OnUpdate(in WorldTime time) { }

    /// <summary>The random numbers of the behaviour in a step; the same time gives the same ones.</summary>
    protected RandomSequence CreateRandom(in WorldTime time)
    {
        var ticks = (ulong)time.Time1.Ticks;
        var index = (uint)ticks ^ (uint)(ticks >> 32) ^ (uint)BehaviourId;
        return new RandomSequence(RandomSequence.Step(RandomSequence.Hash(index + 62)));
    }

    /// <summary>Makes the changes that the pass has asked for: moves first, then behaviours, then targets.</summary>
    protected void CommitMutables()
    {
        if (ZombieSystem is not { } registry)
            return;
        using (CommitMarker.Sample())
        {
            registry.NotifyMovedZombies(mutables.MovedData);
            mutables.MovedData.Clear();
            foreach (var wish in mutables.ChangedBehaviours)
                registry.SetBehaviour(wish.Index, wish.Value);
            mutables.ClearBehaviours();
            foreach (var wish in mutables.TargetedZombies)
                registry.StateManager.SetZombieTarget(wish.Index, ref registry.Zombies[wish.Index], wish.Value);
            mutables.TargetedZombies.Clear();
        }
    }

    /// <summary>Gives a zombie another behaviour after the pass. Null stands for the behaviour with the id 0.</summary>
    protected void Change(int index, ZombieBehaviourSystem? behaviour) => mutables.SetBehaviour(index, behaviour?.BehaviourId ?? 0);

    /// <summary>
    /// Whether a zombie is stepped now, and for how many seconds. Zombies out of view move seldom, and farther at a time.
    /// </summary>
    protected bool IsDue(int index, in ZombieData zombie, in WorldTime time, out float seconds)
    {
        seconds = time.DeltaTime;
        if (zombie.HasFlag(ZombieFlags.Visible) && !ZombieSystem!.IsLowQualityMode)
            return true;
        seconds *= CoarseTicks - 1;
        return ((index ^ time.Tick) & (CoarseTicks - 1)) == 0;
    }
}
