using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.ScriptingV2;
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora.Missions;

// Words for sleepers at authored points.
public sealed partial class MissionTasksV2
{
    private static ZSpawnSystem? Spawns => Game.Instance?.Play?.World?.ZombieSpawnSystem;

    /// <summary>
    /// Raises the sleepers that are missing at the points, as soon as the squad is near, and on the mission. Until then the script waits,
    /// and leads the squad there. A group that the player has seen to for the mission does not come again.
    /// </summary>
    [ScriptWord("SpawnZombies", typeof(TransformCollection))]
    public sealed class SpawnZombies : ICommandInvoke, ICommandSustained, ICommandUserDataObj
    {
        private const float Near = 50;

        public void Register(CommandContext context, bool enable)
        {
            if (enable && !TryToWake(context) && TakeComponent<TransformCollection>(context) is { Transform: var place })
                Offer(context, new TaskGoThere(place, TargetIndicatorExt.Create(Self(context)?.System?.GoalMark, place)));
            if (context.UserDataObject is TaskGoThere { Mark: { } mark })
                Self(context)?.RegisterIndicator(mark, enable);
            if (!enable)
                Withdraw(context);
        }

        /// <summary>As the first word of a block, this is called in every frame, also when the sleepers are up.</summary>
        public void Sustain(CommandContext context)
        {
            if (context.UserDataObject is null)
                return;
            if (TryToWake(context))
                Register(context, false);
            else
                context.SetStalled();
        }

        /// <summary>Raises a group of sleepers; false while they have to wait.</summary>
        private static bool TryToWake(CommandContext context)
        {
            if (Spawns is not { } spawns || TakeComponent<TransformCollection>(context) is not { } group || !group.IsAlive())
                return true;
            if (Self(context) is { } mission)
            {
                if (mission.IsPast(group.SceneObject.Name))
                    return true;
                if (mission.IsUnattended || spawns.World?.Squad is { } squad && Vector3.DistanceSquared(squad.Position, group.Transform.Position) > Near * Near)
                    return false;
            }
            spawns.SpawnCollectionItems(spawns.RequireIndexForCollection(group));
            return true;
        }

        private sealed class TaskGoThere(Transform place, TargetIndicator? mark) : TaskMove(place.Position)
        {
            public TargetIndicator? Mark { get; } = mark;
        }
    }

    /// <summary>
    /// Sends the sleepers of a group after a soldier: SetZombieTarget($Crew, Player). Those that are still rising get up first.
    /// </summary>
    [ScriptWord("SetZombieTarget", typeof(TransformCollection), typeof(MonoEntity))]
    public sealed class SetZombieTarget : ICommandInvokeOnce
    {
        public void Invoke(CommandContext context)
        {
            var target = context.GetParameter<object>(1);
            if (target is Squad { Leader: { } first })
                target = first;
            if (target is not ESoldier soldier || Spawns is not { ZombieSystem: { ZombieTargetSystem: { } targets } zombies } spawns)
                return;
            var wanted = targets.ResolveTargetId(soldier.InstanceId);
            if (wanted < 0)
                return;
            using var group = new StaticList<int>();
            var spawner = spawns.GetSpawnerIdForIndex(spawns.RequireIndexForCollection(TakeComponent<TransformCollection>(context)));
            if (spawner >= 0)
                spawns.GetSpawnedZombies(spawner, group);
            foreach (var index in group.ToArray())
            {
                if (zombies.IsDead(index))
                    continue;
                if (zombies.Behaviours[zombies.Zombies[index].BehaviourId] is ZB_Emerge emerge)
                    emerge.OverrideNextBehaviour(index, zombies.GetBehaviourByName("Attack"), wanted);
                else
                    zombies.SetAttackWithTarget(index, wanted);
            }
        }
    }

    /// <summary>How many sleepers of a group are "Alive", or in "Death".</summary>
    [ScriptWord("GetZombieCount", typeof(TransformCollection), typeof(string))]
    public sealed class GetZombieCount : ICommandValue
    {
        public EvalVariable GetValue(CommandContext context)
        {
            if (Spawns is not { ZombieSystem: { } zombies } spawns)
                return -1;
            var index = spawns.RequireIndexForCollection(TakeComponent<TransformCollection>(context));
            if (index < 0)
                return -1;
            bool? isDead = context.GetParameter<string>(1) switch { "Alive" => false, "Death" => true, _ => null };
            var spawner = spawns.GetSpawnerIdForIndex(index);
            var register = spawns.SpawnData.Register;
            var count = 0;
            for (var i = 0; i < register.Length; i++)
                if (register[i].SpawnerId == spawner && zombies.IsDead(i) == isDead)
                    count++;
            return count;
        }
    }

    /// <summary>Lets the squad see to the sleepers of a group by itself.</summary>
    [ScriptWord("HelperAttackZombies", typeof(TransformCollection))]
    public class HelperAttackZombies : ICommandInvoke, ICommandUserDataObj
    {
        public void Register(CommandContext context, bool enable)
        {
            if (!enable)
                Withdraw(context);
            else if (Spawns is { } spawns && TakeComponent<TransformCollection>(context) is { } group)
                Offer(context, new TaskSoldierAttackEntity(new GenericTarget(spawns, group)));
        }
    }

    /// <summary>Waits until no sleeper of a group is up any more. Meanwhile the squad may see to them by itself.</summary>
    [ScriptWord("AwaitNoZombies", typeof(TransformCollection))]
    public sealed class AwaitNoZombies : HelperAttackZombies, ICommandSustained
    {
        public void Sustain(CommandContext context)
        {
            if (TakeComponent<TransformCollection>(context) is not { } group)
                return;
            if (Spawns is { } spawns && spawns.GetSpawnerIdForCollection(group) is >= 0 and var spawner && spawns.GetAliveCount(spawner) > 0)
                context.SetStalled();
            else
                Self(context)?.Mission.Past.Add(group.SceneObject.Name);
        }
    }
}
