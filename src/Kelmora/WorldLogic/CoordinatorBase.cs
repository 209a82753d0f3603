using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

/// <summary>Runs scripts beside the game until they are over, twice a frame, and stands for them as what they run for.</summary>
public abstract class CoordinatorBase : Component, IValueContainer, IExecutionContext
{
    /// <summary>Runs from <see cref="Begin"/> on.</summary>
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

    /// <summary>Runs a script for an object, if it can be compiled.</summary>
    public Execution? BeginCoroutine(RoutineReference routine, object? context) =>
        BeginCoroutine(routine, context as IValueContainer, context as IExecutionContext);

    /// <param name="values">Not asked by any word.</param>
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

    /// <summary>What a name stands for; the text is left alone when it is none of them.</summary>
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
            // This one has left the list, and the next moved up to its place.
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
