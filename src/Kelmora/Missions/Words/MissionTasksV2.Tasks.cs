using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.Missions;

// Orders that a script gives, and waits for.
public sealed partial class MissionTasksV2
{
    /// <summary>Whether somebody still carries out an order.</summary>
    private static bool IsBusyWith(IEntityTaskable unit, Task? task) =>
        task is not null && ReferenceEquals(unit.Task, task) && !(unit is MonoEntity entity && task.GetTaskScore(entity) <= 0);

    /// <summary>Gives an order and waits until it is carried out, or another one took its place.</summary>
    public abstract class TaskCommand : ICommandInvokeOnce, ICommandSustained, ICommandCompiler
    {
        public IEntityTaskable? Taskable;
        public Task? Task;

        public abstract CompileResult Compile(TextParser arguments, RoutineCompiler compiler);

        /// <summary>Makes the order when it is first given.</summary>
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

    /// <summary>To where the target is when it is first said.</summary>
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

    /// <summary>One walks after another: SetFollowTask($Engineer, Player).</summary>
    [ScriptWord("SetFollowTask")]
    public sealed class SetFollowTask : TaskCommand
    {
        public override CompileResult Compile(TextParser arguments, RoutineCompiler compiler) => compiler.PushCommand(new SetFollowTask
        {
            Taskable = TakeTarget<IEntityTaskable>(ref arguments, compiler), Task = new TaskFollow(TakeTarget<Transform>(ref arguments, compiler)),
        });
    }

    /// <summary>He forgets what he was told to do, and stays: ClearTask($Engineer).</summary>
    [ScriptWord("ClearTask")]
    public sealed class ClearTask : TaskCommand
    {
        public override CompileResult Compile(TextParser arguments, RoutineCompiler compiler) =>
            compiler.PushCommand(new ClearTask { Taskable = TakeTarget<IEntityTaskable>(ref arguments, compiler) });
    }

    /// <summary>Waits until somebody has done what he was told. Keeping watch is no errand.</summary>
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
