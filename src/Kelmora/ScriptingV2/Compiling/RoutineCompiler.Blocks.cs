namespace Kelmora.ScriptingV2;

public sealed partial class RoutineCompiler
{
    private int _openLoops;

    /// <summary>True while a loop or a sub-routine is compiled, whose commands can run several times.</summary>
    public bool MayComeBack => _openLoops > 0 || _part != _main;

    internal void MarkLoop(bool isOpen) => _openLoops += isOpen ? 1 : -1;

    public CommandScope BeginCommand() => new(this);

    public void MarkCommandFlag(CommandFlags flag) => _part.PendingFlags |= flag;

    /// <summary>Makes a command of the code that was emitted since the last one, if there is any.</summary>
    public void FlushCommand()
    {
        if (!_part.HasPendingBytes)
            return;

        for (; _part.PendingValues > 0; _part.PendingValues--)
            Emit(Operation.Types.Pop);
        _part.AddCommand();
    }

    public ScopeScope BeginScope()
    {
        FlushCommand();
        var parent = _part.ScopeI;
        var depth = parent < 0 ? 0 : _part.Scopes[parent].Depth + 1;
        _part.ScopeI = _part.Scopes.Count;
        _part.Scopes.Add(new Scope(depth, parent, new CommandRange(_part.Commands.Count, _part.Commands.Count)));
        return new ScopeScope(this);
    }

    /// <summary>
    /// Starts to compile a sub-routine. Its name is known to the script when the sub-routine is complete.
    /// </summary>
    public SubRoutineScope BeginSubRoutine(string name)
    {
        FlushCommand();
        var outer = _part;
        _part = new ProgramPart(name);
        return new SubRoutineScope(this, outer, BeginScope());
    }

    internal void CloseCommand()
    {
        FlushCommand();
        _part.PendingFlags = CommandFlags.None;
    }

    internal void EndScope()
    {
        CloseCommand();
        var scopeI = _part.ScopeI;
        var scope = _part.Scopes[scopeI];

        // The block gets a last command of its own. Otherwise, skipping an inner block at the end
        // would lead out of this one.
        if (_part.Commands.Count > 0 && _part.Commands[^1].ScopeI != scopeI)
            _part.AddCommand();

        _part.Scopes[scopeI] = scope with { Commands = new CommandRange(scope.Commands.BeginI, _part.Commands.Count) };
        _part.ScopeI = scope.ParentScopeI;
    }

    internal void EndSubRoutine(ProgramPart outer)
    {
        _subRoutines.Add(_part);
        _part = outer;
    }
}
