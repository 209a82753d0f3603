namespace Kelmora.Zombies;

// Creates and removes zombies, and tells them what to do.
public sealed partial class ZSystem
{
    /// <summary>Creates a zombie and gives its record index; -1 when there are as many as can be.</summary>
    /// <param name="seed">0 for a zombie of any kind.</param>
    /// <param name="behaviourId">-1 for "Idle".</param>
    public int AddZombie(Vector3 position, float rotation, uint seed = 0, int behaviourId = -1)
    {
        if (seed == 0)
            seed = CreateZombieSeed();
        if (float.IsNaN(position.X + position.Y + position.Z))
            Log.Message("NaN found");
        if (behaviourId == -1)
            behaviourId = GetBehaviourByName("Idle");
        if (!TryAllocate(out var index))
        {
            Log.Error("The most zombies possible are there already");
            return -1;
        }

        var templateId = GetTemplateIdFromSeed(seed, Templates.Length);
        var kind = templateId < _templateData.Length ? _templateData[templateId] : default;
        var hitPoints = kind.HPBase + (long)((_random.Next() * (ulong)Math.Max(kind.HPRandom, 0)) >> 32);
        Zombies[index] = new ZombieData
        {
            Seed = seed,
            TemplateId = (byte)templateId,
            HitPoints = (byte)Math.Clamp(hitPoints, 0, byte.MaxValue),
            DefaultBehaviourId = (byte)behaviourId,
            BehaviourId = (byte)behaviourId,
            Position = Paths.TryFindGround(position, out var ground) ? ground : position,
            Rotation = rotation,
            TargetId = ZTargetSystem.NoTarget,
        };
        ZombieExtra[index].SpawnLocation = position;
        RegisterZombie(index, true);
        return index;
    }

    /// <summary>
    /// Tells the horde's parts and the zombie's behaviour that it comes or goes. Flags that the behaviour sets on entry are cleared.
    /// </summary>
    public void RegisterZombie(int index, bool enable)
    {
        OnZombieRegistered?.Invoke(index, enable);
        ref var zombie = ref Zombies[index];
        GetBehaviour(index, zombie)?.RegisterZombie(index, ref zombie, enable);
        StateManager.RegisterBehaviour(index, ref zombie, enable);
        zombie.Flags = ZombieFlags.None;
    }

    /// <summary>Kills a zombie. Its record is freed once it has fallen.</summary>
    public void KillZombie(int index)
    {
        ref var zombie = ref Zombies[index];
        zombie.HitPoints = 0;
        ZombieMapSystem?.ZombieMap.Hide(index);
        SetBehaviour(index, ref zombie, GetBehaviourByName("Death"));
    }

    /// <summary>Removes a zombie and frees its record. Its ids are invalid from now on.</summary>
    public void RemoveZombie(int index)
    {
        if (Zombies[index].IsFree)
            return;
        RegisterZombie(index, false);
        ref var zombie = ref Zombies[index];
        StateManager.SetZombieTarget(index, ref zombie, ZTargetSystem.NoTarget);
        zombie.Seed = 0;
        zombie.TemplateId = NoTemplate;
        _pooledIds.Add(index);
    }

    /// <summary>Changes a zombie's behaviour. False when it has this one already or is gone, or when there is no such behaviour.</summary>
    public bool SetBehaviour(int index, ref ZombieData zombie, int behaviourId)
    {
        if (zombie.IsFree || zombie.BehaviourId == behaviourId || (uint)behaviourId >= BehaviourCount || _behaviours[behaviourId] is not { } next)
            return false;
        GetBehaviour(index, zombie)?.RegisterZombie(index, ref zombie, false);
        StateManager.SetBehaviour(index, ref zombie, behaviourId);
        next.RegisterZombie(index, ref zombie, true);
        return true;
    }

    /// <inheritdoc cref="SetBehaviour(int, ref ZombieData, int)"/>
    public bool SetBehaviour(int index, int behaviourId) => SetBehaviour(index, ref Zombies[index], behaviourId);

    public DamageResults DamageZombie(uint id, int amount) =>
        Resolve(id) is >= 0 and var index ? DamageZombie(index, amount) : DamageResults.None;

    /// <summary>Damages a zombie; a negative amount heals it.</summary>
    public DamageResults DamageZombie(int index, int amount)
    {
        ref var zombie = ref Zombies[index];
        if (zombie.IsFree || zombie.IsDead)
            return DamageResults.None;
        zombie.LastHitTimeMS = (World?.WorldTime ?? StateManager.Time).GetAsInt();
        zombie.HitPoints = (byte)Math.Clamp(zombie.HitPoints - (long)amount, 0, byte.MaxValue);
        var result = zombie.IsDead ? DamageResults.Death : DamageResults.Damage;
        OnZombieDamaged?.Invoke(index, result);
        if (result == DamageResults.Death)
            KillZombie(index);
        return result;
    }

    /// <summary>Puts a zombie onto the ground nearest to a position.</summary>
    public void SetZombiePosition(int index, ref ZombieData zombie, Vector3 position)
    {
        if (Paths.TryFindGround(position, out var ground))
            zombie.SetLocation(index, ground, _movedZombies);
    }

    /// <summary>Lets a zombie attack a target, given by the id under which the target is registered.</summary>
    public void SetAggro(uint id, int targetId)
    {
        if (Resolve(id) is >= 0 and var index)
            SetAggroIndex(index, targetId);
    }

    /// <inheritdoc cref="SetAggro"/>
    public bool SetAggroIndex(int index, int targetId) =>
        !Zombies[index].HasFlag(ZombieFlags.Uninterruptable)
        && SetAttackWithTarget(index, ZombieTargetSystem?.ResolveTargetId(targetId) ?? ZTargetSystem.NoTarget);

    /// <summary>Lets a zombie attack a target. True when anything changed. Without a target the zombie soon gives up.</summary>
    public bool SetAttackWithTarget(int index, int targetIndex)
    {
        ref var zombie = ref Zombies[index];
        if (zombie.IsFree || zombie.HasFlag(ZombieFlags.Uninterruptable))
            return false;
        var isNew = SetBehaviour(index, ref zombie, GetBehaviourByName("Attack"));
        return StateManager.SetZombieTarget(index, ref zombie, targetIndex) || isNew;
    }

    /// <summary>Throws a living zombie back.</summary>
    public void SetKnockback(uint id)
    {
        var index = Resolve(id);
        if (!IsDead(index) && !Zombies[index].HasFlag(ZombieFlags.Uninterruptable) && Knockback is not null)
            SetBehaviour(index, Knockback.BehaviourId);
    }

    /// <summary>Draws a zombie to a place and holds it there.</summary>
    public void SetStunned(int index, Vector3 source)
    {
        if (Zombies[index].HasFlag(ZombieFlags.Uninterruptable))
            return;
        SetBehaviour(index, GetBehaviourByName("Stunned"));
        RequireTargetLocationArray(index)[index] = source;
    }

    public void SetFlag(int index, ZombieFlags flag, bool enable) => SetFlag(index, ref Zombies[index], flag, enable);

    public void SetFlag(int index, ref ZombieData zombie, ZombieFlags flag, bool enable) =>
        StateManager.SetFlag(index, ref zombie, flag, enable);

    /// <summary>The place to which each zombie is going; zero for none. The array is long enough for the index.</summary>
    public NativeArray<Vector3> RequireTargetLocationArray(int index)
    {
        if (_targetLocations.Length <= index)
            _targetLocations.Resize(index + 1);
        return _targetLocations.AsArray();
    }

    private bool TryAllocate(out int index)
    {
        if (_pooledIds.Length > 0)
        {
            index = _pooledIds[^1];
            _pooledIds.Resize(_pooledIds.Length - 1);
            return true;
        }
        index = Zombies.Length;
        if (index >= MaxZombies)
            return false;
        Zombies.Add(default);
        ZombieExtra.Add(default);
        return true;
    }
}
