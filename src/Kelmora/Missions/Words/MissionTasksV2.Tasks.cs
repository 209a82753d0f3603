using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.Missions;

// Words that give orders, and wait until they are carried out.
public sealed partial class MissionTasksV2
{
    /// <summary>Whether a unit still carries out an order.</summary>
    private static bool IsBusyWith(IEntityTaskable unit, Task? task) =>
        task is not null && ReferenceEquals(unit.Task, task) && !(unit is MonoEntity entity && task.GetTaskScore(entity) <= 0);

    /// <summary>Gives a unit an order, and waits until it is carried out or another one took its place.</summary>
    public abstract class TaskCommand : ICommandInvokeOnce, ICommandSustained, ICommandCompiler
    {
        public IEntityTaskable? Taskable;
        public Task? Task;

        public abstract CompileResult Compile(TextParser arguments, RoutineCompiler compiler);

        /// <summary>Creates the order when it is first given.</summary>
        public virtual void RequireTask() { }

        public void Invoke(CommandContext context)
        {
            if (Task is null)
                RequireTask();
            if (Taskable.IsAlive())
                Taskable.SetTask(Task);
        }

        public void Sustain(CommandContext context)
        {
            if (Taskable.IsAlive() && IsBusyWith(Taskable, Task))
                context.SetStalled();
        }
    }

    /// <summary>Sends a unit to where the target is when the order is first given: SetMoveTask($Engineer, $Wing).</summary>
    [ScriptWord("SetMoveTask")]
    public sealed class SetMoveTask : TaskCommand
    {
        public Transform? Target;

        public override CompileResult Compile(TextParser arguments, RoutineCompiler compiler) => compiler.PushCommand(new SetMoveTask
        {
            Taskable = TakeVariable<IEntityTaskable>(ref arguments, compiler), Target = TakeVariable<Transform>(ref arguments, compiler),
        });

        public override void RequireTask()
        {
            if (Target.IsAlive())
                Task = new TaskMove(Target.Position);
        }
    }

    /// <summary>Lets a unit walk after another one: SetFollowTask($Engineer, Player).</summary>
    [ScriptWord("SetFollowTask")]
    public sealed class SetFollowTask : TaskCommand
    {
        public override CompileResult Compile(TextParser arguments, RoutineCompiler compiler) => compiler.PushCommand(new SetFollowTask
        {
            Taskable = TakeTarget<IEntityTaskable>(ref arguments, compiler), Task = new TaskFollow(TakeTarget<Transform>(ref arguments, compiler)),
        });
    }

    /// <summary>Takes a unit's order away, so that it stays where it is: ClearTask($Engineer).</summary>
    [ScriptWord("ClearTask")]
    public sealed class ClearTask : TaskCommand
    {
        public override CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(new ClearTask { Taskable = TakeTarget<IEntityTaskable>(ref arguments, compiler) });
    }

    /// <summary>Waits until a unit has carried out its order: AwaitTask($Engineer). The order to stay in a beacon does not count.</summary>
    [ScriptWord("AwaitTask")]
    public sealed class AwaitTask : ICommandSustained, ICommandCompiler
    {
        public CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(this, 1, compiler.PushObject(TakeTarget<IEntityTaskable>(ref arguments, compiler)));

        public void Sustain(CommandContext context)
        {
            if (context.GetParameter<object>(0) is IEntityTaskable unit && unit.IsAlive() && unit.Task is not EBaseActivator.TaskGarrison
                && IsBusyWith(unit, unit.Task))
                context.SetStalled();
        }
    }
}
