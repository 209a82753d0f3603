using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>Counts how many zombies each behaviour has, and keeps which zombies attack which target.</summary>
public sealed class ZombieStageManager
{
    /// <summary>How many zombies are registered with each behaviour.</summary>
    public NativeArray<int> BehaviourReferences;

    public AttackerRegister TargetRegister { get; private set; } = new();

    /// <summary>The horde's present step.</summary>
    public WorldTime Time;

    /// <summary>The number of zombies that have a behaviour.</summary>
    public int WithBehaviours
    {
        get
        {
            var sum = 0;
            foreach (var count in BehaviourReferences.AsSpan())
                sum += count;
            return sum;
        }
    }

    public void Allocate()
    {
        BehaviourReferences.Allocate(ZSystem.BehaviourCount);
        TargetRegister = new AttackerRegister();
    }

    public void Dispose() => BehaviourReferences.SafeDispose();

    public void SetFlags(int index, ref ZombieData zombie, ZombieFlags flags)
    {
        RegisterFlags(index, zombie.Flags, flags);
        zombie.Flags = flags;
    }

    /// <summary>Does nothing: flags are not counted.</summary>
    public void RegisterFlags(int index, ZombieFlags old, ZombieFlags flags) { }

    public void SetFlag(int index, ref ZombieData zombie, ZombieFlags flag, bool enable)
    {
        var flags = enable ? zombie.Flags | flag : zombie.Flags & ~flag;
        if (flags != zombie.Flags)
            SetFlags(index, ref zombie, flags);
    }

    public void RegisterBehaviour(int index, ref ZombieData zombie, bool enable)
    {
        if (zombie.BehaviourId < BehaviourReferences.Length)
            BehaviourReferences[zombie.BehaviourId] += enable ? 1 : -1;
        else
            Log.Error($"Invalid behaviour id: {zombie.BehaviourId}");
    }

    /// <summary>Changes a zombie's behaviour id and the counts. The registry tells the behaviours themselves.</summary>
    public void SetBehaviour(int index, ref ZombieData zombie, int behaviourId)
    {
        RegisterBehaviour(index, ref zombie, false);
        zombie.BehaviourId = (byte)behaviourId;
        zombie.BehaviourTimeMS = Time.GetAsInt();
        RegisterBehaviour(index, ref zombie, true);
    }

    /// <summary>Changes a zombie's target. False when it has this target already.</summary>
    public bool SetZombieTarget(int index, ref ZombieData zombie, int targetIndex)
    {
        if (zombie.TargetId == targetIndex)
            return false;
        if (zombie.TargetId >= 0)
            TargetRegister.Remove(zombie.TargetId, index);
        zombie.TargetId = targetIndex;
        if (targetIndex >= 0)
            TargetRegister.Add(targetIndex, index);
        return true;
    }
}
