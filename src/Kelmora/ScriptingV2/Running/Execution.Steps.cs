namespace Kelmora.ScriptingV2;

public sealed partial class Execution
{
    private const int MostStepsPerUpdate = 20;

    /// <summary>
    /// Runs all commands that don't have to wait, up to one pass of a loop: first in the main program, then in each
    /// sub-routine that was started.
    /// </summary>
    public EvaluationStates Update(ExecutionFlags flags = ExecutionFlags.All)
    {
        // A command of this script can call this method again. The update that is already running then continues.
        if (_isUpdating)
            return EvaluationStates.Running;
        if (IsEnded)
            return EvaluationStates.Finished;
        if (!Nesting.TryEnterUpdate(this))
        {
            ForceEnd();
            return EvaluationStates.Finished;
        }

        _isUpdating = true;
        try
        {
            var state = UpdateCounter(PrimaryCounter, flags);
            return _coroutines.Count > 0 && UpdateCoroutines(flags) ? EvaluationStates.Running : state;
        }
        finally
        {
            _isUpdating = false;
            Nesting.Leave();
        }
    }

    private bool UpdateCoroutines(ExecutionFlags flags)
    {
        _coroutines.RemoveAll(static counter => counter.IsQuitting && counter.CurrentCommand == ProgramCounter.Finished);

        var isRunning = false;
        for (var i = 0; i < _coroutines.Count && !IsEnded; i++)
            isRunning |= UpdateCounter(_coroutines[i], flags) == EvaluationStates.Running;
        return isRunning;
    }

    private EvaluationStates UpdateCounter(ProgramCounter counter, ExecutionFlags flags)
    {
        _stateInvalidated = false;
        var start = counter.CurrentCommand;
        var furthest = -1;
        for (var steps = 0; steps < MostStepsPerUpdate; steps++)
        {
            var state = Tick(counter, flags);
            if (state != EvaluationStates.Running)
                return state;

            var current = counter.CurrentCommand;
            if (current == start || current <= furthest || _stateInvalidated)
                break;
            furthest = current;
        }
        return EvaluationStates.Running;
    }

    private EvaluationStates Tick(ProgramCounter counter, ExecutionFlags flags)
    {
        if (counter.IsFinished)
        {
            if (counter.IsQuitting)
                RollbackTo(counter, ProgramCounter.Finished);
            return EvaluationStates.Finished;
        }

        var current = counter.CurrentCommand;
        _working.CurrentCommand = current;
        _working.NextCommand = counter.FollowingCommand;
        _working.MinimumCommand = -1;
        _working.StalledCommand = -1;

        var waiting = counter.StalledCommand;
        if (waiting >= 0)
        {
            ExecuteCommand(waiting, ExecutionModes.Sustain);
            if (_working.StalledCommand == waiting)
                _working.NextCommand = waiting;
        }
        SustainHeaders(counter.ScopeI);

        if (IsEnded)
            return EvaluationStates.Finished;
        return current >= 0 && _working.NextCommand == current ? EvaluationStates.Stalled : Move(counter, flags);
    }

    /// <summary>
    /// Runs the first command of every block around the current position. It decides whether the
    /// script stays in the block.
    /// </summary>
    private void SustainHeaders(int scopeI)
    {
        while (scopeI >= 0 && !IsEnded)
        {
            ref readonly var scope = ref Routine.Scopes[scopeI];
            var header = scope.Commands.BeginI;
            if (Routine.Commands[header].ScopeI == scopeI)
                ExecuteCommand(header, ExecutionModes.Sustain);
            scopeI = scope.ParentScopeI;
        }
    }

    /// <summary>
    /// Moves the counter to the next command, and starts the commands on the way there. They can
    /// change where the script goes.
    /// </summary>
    private EvaluationStates Move(ProgramCounter counter, ExecutionFlags flags)
    {
        var hasMoved = false;
        int target;
        do
        {
            target = _working.NextCommand;
            if (target >= counter.Commands.EndI)
            {
                counter.StalledCommand = ProgramCounter.Finished;
                return EvaluationStates.Finished;
            }
            if (target == counter.CurrentCommand)
                break;

            hasMoved |= target < counter.CurrentCommand;
            RollbackTo(counter, target);

            while (!IsEnded && counter.CurrentCommand < target && _working.NextCommand == target)
            {
                var next = GetNextCommand(counter, target);
                if (Routine.Commands[next].IsLoud && (flags & ExecutionFlags.EnableLoud) == 0)
                {
                    // The script waits in front of this command. Everything before it has run.
                    counter.CurrentCommand = next - 1;
                    if (!counter.IsFinished)
                        counter.StalledCommand = ProgramCounter.Running;
                    return EvaluationStates.Stalled;
                }

                counter.CurrentCommand = next;
                counter.ScopeI = Routine.Commands[next].ScopeI;
                hasMoved = true;
                ExecuteCommand(next, ExecutionModes.Begin);
            }
            if (IsEnded)
                return EvaluationStates.Finished;
        }
        while (_working.NextCommand != target);

        if (!hasMoved)
            return EvaluationStates.Stalled;

        // A command may have cancelled the sub-routine to which it belongs.
        if (!counter.IsFinished)
        {
            var current = counter.CurrentCommand;
            counter.StalledCommand = current >= 0 && Routine.Commands[current].CanWait ? current : ProgramCounter.Running;
        }
        return EvaluationStates.Running;
    }

    /// <summary>The next command on the way to the target. Blocks that don't contain the target are skipped.</summary>
    private int GetNextCommand(ProgramCounter counter, int target)
    {
        var scope = Routine.Commands[target].ScopeI;
        var next = Math.Max(counter.CurrentCommand + 1, counter.Commands.BeginI);
        while (next < target && !Routine.Encloses(Routine.Commands[next].ScopeI, scope))
            next++;
        return next;
    }

    /// <summary>
    /// Ends the open commands of the blocks that the script leaves on the way to the target, the latest first. On the
    /// way back, those behind the target are ended as well. A negative target ends all commands.
    /// </summary>
    private void RollbackTo(ProgramCounter counter, int target)
    {
        var commands = Routine.Commands;
        var common = target < 0 ? -1 : Routine.FindCommonScope(counter.ScopeI, commands[target].ScopeI);

        // Commands before the common block stay open, so the search stops at its first command, which can
        // belong to an inner block.
        var first = common < 0 ? counter.Commands.BeginI : Routine.Scopes[common].Commands.BeginI;
        var stop = Math.Min(counter.CurrentCommand, target);
        while (stop >= first && commands[stop].ScopeI != common)
            stop--;
        stop = Math.Max(stop, first - 1);

        while (counter.CurrentCommand > stop)
        {
            // The counter is lowered first. If the command ends the script, the command must
            // not be ended a second time.
            var ending = counter.CurrentCommand--;
            if (Routine.Encloses(commands[ending].ScopeI, counter.ScopeI))
                ExecuteCommand(ending, ExecutionModes.End);
        }

        counter.ScopeI = common;
        if (target < 0)
            counter.CurrentCommand = target;
        else if (!IsEnded && counter.CurrentCommand < counter.Commands.BeginI)
            counter.CurrentCommand = -1;
    }
}
