namespace Kelmora.ScriptingV2;

/// <content>How commands steer the step they are called in.</content>
public sealed partial class Execution
{
    internal bool IsFrontier(int commandI) => _working.CurrentCommand == commandI;

    internal void SetStallCommand(int commandI) => _working.StalledCommand = commandI;

    /// <summary>Goes on at this command at the earliest.</summary>
    internal void SetMinimumCommand(int commandI)
    {
        _working.MinimumCommand = Math.Max(_working.MinimumCommand, commandI);
        _working.NextCommand = Math.Max(_working.NextCommand, commandI);
    }

    /// <summary>Goes on at this command at the latest.</summary>
    internal void SetLimitCommand(int commandI) =>
        _working.NextCommand = Math.Min(_working.NextCommand, commandI);

    /// <summary>Goes on at the first command when it would leave the last behind.</summary>
    internal void SetLoopCommand(int first, int last)
    {
        if (_working.NextCommand > last)
            _working.NextCommand = first;
    }

    /// <summary>
    /// Keeps the counter among these commands. Its way ends at the last one that does something, which stays open;
    /// only who was sent past that one rests behind it.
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
