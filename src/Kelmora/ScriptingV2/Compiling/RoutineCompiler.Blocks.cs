namespace Kelmora.ScriptingV2;

public sealed partial class RoutineCompiler
{
    private int _openLoops;

    /// <summary>What is compiled now stands in a loop or a sub-routine: one run of the script may come to it several times.</summary>
    public bool MayComeBack => _openLoops > 0 || _part != _main;

    internal void MarkLoop(bool isOpen) => _openLoops += isOpen ? 1 : -1;

    public CommandScope BeginCommand() => new(this);

    public void MarkCommandFlag(CommandFlags flag) => _part.PendingFlags |= flag;

    /// <summary>Makes a command of what was emitted since the last one, if anything was.</summary>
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

    /// <summary>Compiles what follows as a sub-routine, known by its name once the block is closed.</summary>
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

        // A block gets a last command of its own: skipping a block at its end must not lead out of it.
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
