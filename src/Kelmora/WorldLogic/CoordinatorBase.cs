using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

/// <summary>
/// Runs scripts until they have finished, and updates them twice in every frame. The scripts can
/// read values from this object.
/// </summary>
public abstract class CoordinatorBase : Component, IValueContainer, IExecutionContext
{
    /// <summary>The script that <see cref="Begin"/> starts.</summary>
    public RoutineReference GameRoutine;

    private readonly List<Execution> _executions = [];

    public void Begin()
    {
        if (GameRoutine.IsValid)
            BeginCoroutine(GameRoutine, null);
    }

    public void End()
    {
        while (_executions.Count > 0)
            Remove(_executions[0]);
    }

    /// <summary>Runs a script for an object. Returns null when the script can't be compiled.</summary>
    public Execution? BeginCoroutine(RoutineReference routine, object? context) =>
        BeginCoroutine(routine, context as IValueContainer, context as IExecutionContext);

    /// <param name="values">Not used.</param>
    public Execution? BeginCoroutine(RoutineReference routine, IValueContainer? values, IExecutionContext? context)
    {
        if (!routine.IsValid || routine.Require() is not { } compiled)
            return null;
        var execution = new Execution(compiled, context is null ? this : new RootExeContainer { This = context, Parent = this });
        _executions.Add(execution);
        execution.Update();
        return execution;
    }

    public void EndCoroutine(ref Execution? execution)
    {
        if (execution is not null)
            Remove(execution);
        execution = null;
    }

    public static void StepExecution(Execution? execution, Execution.ExecutionFlags flags) => execution?.Update(flags);

    /// <summary>
    /// Takes a known name from the text and returns its value. Leaves the text unchanged when the name is unknown.
    /// </summary>
    public virtual EvalVariable GetValue(ref TextParser name) => EvalVariable.Invalid;

    protected override void OnFrame()
    {
        StepAll();
        StepAll();
    }

    private void StepAll()
    {
        for (var i = 0; i < _executions.Count; i++)
        {
            var execution = _executions[i];
            if (!execution.GetIsComplete())
                execution.Update();
            if (execution.GetIsComplete())
                Remove(execution);
            // The execution was removed from the list, so the next one is now at this index.
            if (i >= _executions.Count || !ReferenceEquals(_executions[i], execution))
                i--;
        }
    }

    private void Remove(Execution execution)
    {
        execution.ForceEnd();
        _executions.Remove(execution);
    }
}
