/*
 * Carries a battle's sleepers from the first surge to the clean-up. StartInstance readies the
 * beacon, boss and spawners, then raises the surges that are due. ZombieSpawnerIds and Surges run
 * in parallel, and Risen marks how far both have been used, so the spawners must be prepared
 * before anything rises. RemindZombies and IsStandstill deal with sleepers that get stuck, and
 * EndZombies removes those that are left along with their spawners.
 */
using Kelmora.Zombies;

namespace Kelmora.Missions;

// Lets the sleepers of a wave rise, one surge after the other.
public partial class BattleSystem
{
    private const float SpawnRadius = 5;
    private const float FarthestTarget = 60;
    private const float LongestStandstill = 45;

    private void StartInstance(Instance battle)
    {
        if (battle.Activator.IsAlive())
            battle.Activator.Construction.ForceBuildPoints();
        if (battle.Configuration?.GetWaveConfig(battle.Level) is { } wave)
        {
            if (wave.BossTemplate is { } boss)
                battle.Boss = SpawnBoss(battle, wave, boss);
            PrepareZombies(battle, wave);
        }
        // Surge times are measured by TimeSinceResult, so the result has to be set before the
        // first surges are raised.
        SetInstanceState(battle, Results.InProgress);
        RaiseZombies(battle);
    }

    private EBoss SpawnBoss(Instance battle, WaveConfiguration wave, EBoss template)
    {
        var boss = MonoEntityExt.Create(template, World!, wave.Transform);
        // Without a path the boss stays at the wave's own place and gets no attack task.
        if (!boss.Path.IsAlive() || boss.Path.Nodes.Length == 0)
            return boss;
        boss.Transform.Position = boss.Path.TransformPoint(boss.Path.Nodes[0].Position);
        boss.SetTask(new EBoss.TaskAttack(boss.Path, battle.Activator));
        return boss;
    }

    private void PrepareZombies(Instance battle, WaveConfiguration wave)
    {
        // The id array then stays empty, and RaiseZombies has nothing to go through.
        if (World?.ZombieSpawnSystem is not { } spawns)
            return;
        battle.Surges = wave.Zombies;
        battle.ZombieSpawnerIds = new int[wave.Zombies.Length];
        for (var i = 0; i < wave.Zombies.Length; i++)
        {
            var (templates, count, _, place) = wave.Zombies[i];
            // A failed spawner keeps its negative id in the array, so that later surges still
            // match their entries.
            var id = battle.ZombieSpawnerIds[i] = spawns.CreateSpawner();
            if (id < 0)
                continue;
            // A surge without a place of its own rises at the wave. The behaviour ids are cast to
            // sbyte, so they have to fit that range; -1 stands for no behaviour.
            spawns.SetSpawnerConfiguration(id, new()
            {
                Location = (place ?? wave.Transform).Position,
                RotationRandom = 2 * MathF.PI,
                Radius = SpawnRadius,
                ActiveCapacity = count,
                SpawnInterval = -1,
                BehaviourId = (sbyte)(InitialBehaviour?.BehaviourId ?? -1),
                EmergeBehaviourId = (sbyte)(EmergeBehaviour?.BehaviourId ?? -1),
            });
            if ((templates ?? ZombieTemplates) is { } kinds)
                spawns.SetSpawnerTemplates(id, kinds.Templates);
        }
    }

    /// <summary>Raises every surge whose time has come. When no sleeper is left, the next surge comes at once.</summary>
    private void RaiseZombies(Instance battle)
    {
        // Raising until to the time of an early surge brings along others due at that same time.
        // With surges at 0, 30, 30 and 60 and nobody left after 10 seconds, both surges of 30
        // rise; the one of 60 waits if any of them live.
        for (var until = battle.TimeSinceResult; battle.Risen < battle.ZombieSpawnerIds.Length; battle.Risen++)
        {
            var time = battle.Surges[battle.Risen].After;
            if (time > until && CountRisen(battle) > 0)
                return;
            until = MathF.Max(until, time);
            RaiseZombies(battle.ZombieSpawnerIds[battle.Risen]);
        }
    }

    /// <summary>Raises the sleepers of a spawner. They go for the beacon, or for a bunker that is nearer.</summary>
    private void RaiseZombies(int spawner)
    {
        if (spawner < 0 || World is not { ZombieSpawnSystem: { } spawns, ZombieSystem: { } zombies, ZombieTargetSystem.Targets: { } targets } world)
            return;
        // Ends when the spawner is full or a spawn fails with a negative index.
        while (!spawns.SpawnData[spawner].IsAtCapacity && spawns.SpawnZombie(spawner, world.WorldTime) is >= 0 and var index)
        {
            var target = targets.GetNearestTarget(zombies.Zombies[index].Position, FarthestTarget, ZTargetSystem.TargetTypes.Activator);
            // With no activator in range, the sleeper stays risen but gets neither target nor
            // battle flag.
            if (target < 0)
                continue;
            zombies.StateManager.SetZombieTarget(index, ref zombies.Zombies[index], target);
            zombies.SetFlag(index, ZombieFlags.BattleZombie, true);
        }
    }

    private int CountRisen(Instance battle)
    {
        if (World is not { ZombieSpawnSystem: { } spawns, ZombieSystem: { } zombies })
            return 0;
        // Only surges up to Risen count. The register shares its index with the zombies, which is
        // why i also serves for IsDead.
        var risen = battle.ZombieSpawnerIds.AsSpan(0, battle.Risen);
        var register = spawns.SpawnData.Register;
        var count = 0;
        for (var i = 0; i < register.Length; i++)
            if (risen.Contains(register[i].SpawnerId) && !zombies.IsDead(i))
                count++;
        return count;
    }

    /// <summary>Sends out again the sleepers that have lost their way or their target. Otherwise the battle would never end.</summary>
    private void RemindZombies(Instance battle)
    {
        if (World is not { ZombieSpawnSystem: { } spawns, ZombieSystem: { } zombies } || !battle.Activator.IsAlive()
            || battle.Activator.GetTargetId() is var target && target < 0)
            return;
        var register = spawns.SpawnData.Register;
        // Picks living sleepers of this battle that have no target, or that idle, wander or are
        // merely aggressive. Those already on an attack are left alone.
        for (var i = 0; i < register.Length; i++)
            if (Array.IndexOf(battle.ZombieSpawnerIds, register[i].SpawnerId) >= 0 && !zombies.IsDead(i)
                && (zombies.Zombies[i].TargetId == ZTargetSystem.NoTarget
                    || zombies.GetBehaviour(i, zombies.Zombies[i]) is ZB_Idle or ZB_Wander or ZB_Aggressive))
                zombies.SetAttackWithTarget(i, target);
    }

    /// <summary>Whether nothing has happened for a while: the last sleepers can't come to the beacon, and nothing reaches them.</summary>
    private bool IsStandstill(Instance battle)
    {
        var boss = battle.Boss.IsAlive() ? battle.Boss : null;
        var stand = (GetZombieCount(battle), battle.Activator?.Construction.BuildPoints ?? 0, boss?.HitPoints, boss?.Position);
        // Any change restarts the wait, even a step of the boss, and so does a surge still to
        // come. If the last change was at 100 seconds, the standstill is reached at 145.
        if (stand != battle.Stand || battle.Risen < battle.ZombieSpawnerIds.Length)
        {
            battle.Stand = stand;
            battle.StandTime = battle.TimeSinceResult;
        }
        return battle.TimeSinceResult - battle.StandTime >= LongestStandstill;
    }

    private void EndZombies(Instance battle)
    {
        if (World is not { ZombieSpawnSystem: { } spawns, ZombieSystem: { } zombies })
            return;
        var left = new List<int>();
        for (var i = 0; i < battle.ZombieSpawnerIds.Length; i++)
        {
            // The reference hands DestroySpawner the array slot itself, not a copy of the id.
            ref var id = ref battle.ZombieSpawnerIds[i];
            if (id < 0)
                continue;
            left.Clear();
            // The sleepers are collected through the spawner's id, so this has to happen before
            // the spawner is destroyed.
            spawns.GetSpawnedZombies(id, left);
            foreach (var index in left)
            {
                if (zombies.IsDead(index))
                    continue;
                // With a final behaviour set, the sleepers are switched to it instead of being
                // killed here.
                if (FinalBehaviour is { } final)
                    zombies.SetBehaviour(index, final.BehaviourId);
                else
                    zombies.KillZombie(index);
            }
            spawns.DestroySpawner(ref id);
        }
    }
}
