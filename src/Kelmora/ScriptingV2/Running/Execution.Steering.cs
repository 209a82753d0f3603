namespace Kelmora.ScriptingV2;

/// <content>Methods with which commands control the current step.</content>
public sealed partial class Execution
{
    internal bool IsFrontier(int commandI) => _working.CurrentCommand == commandI;

    internal void SetStallCommand(int commandI) => _working.StalledCommand = commandI;

    /// <summary>Continues at this command or at a later one.</summary>
    internal void SetMinimumCommand(int commandI)
    {
        _working.MinimumCommand = Math.Max(_working.MinimumCommand, commandI);
        _working.NextCommand = Math.Max(_working.NextCommand, commandI);
    }

    /// <summary>Continues at this command or at an earlier one.</summary>
    internal void SetLimitCommand(int commandI) =>
        _working.NextCommand = Math.Min(_working.NextCommand, commandI);

    /// <summary>Returns to the first command instead of going beyond the last one.</summary>
    internal void SetLoopCommand(int first, int last)
    {
        if (_working.NextCommand > last)
            _working.NextCommand = first;
    }

    /// <summary>
    /// Keeps the script within these commands. It stops at the last one that does anything, so that this command's
    /// effect lasts. Only a script that was sent beyond that command waits behind it.
    /// </summary>
    internal void HoldIn(CommandRange commands)
    {
        var last = commands.EndI - 1;
        var current = _working.CurrentCommand;
        if (_working.MinimumCommand <= current && Routine.FindLastCommand(commands) <= current)
            last = current;
        SetLimitCommand(last);
    }

    private void StartRoutine(int routineI, int commandI)
    {
        _coroutines.Add(new ProgramCounter(Routine, routineI));
        SetStallCommand(commandI);
        _stateInvalidated = true;
    }

    private void AwaitRoutine(int routineI, int commandI)
    {
        foreach (var counter in _coroutines)
        {
            if (counter.RoutineI == routineI && !counter.IsFinished)
                SetStallCommand(commandI);
        }
    }

    private void CancelRoutine(int routineI)
    {
        foreach (var counter in _coroutines)
        {
            if (counter.RoutineI == routineI)
                counter.StalledCommand = ProgramCounter.Cancelled;
        }
    }
}
