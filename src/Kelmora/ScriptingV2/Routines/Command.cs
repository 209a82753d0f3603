namespace Kelmora.ScriptingV2;

/// <summary>One step of a script: a run of instructions that begin, wait and end together.</summary>
/// <param name="ProgramI">Just past its last byte.</param>
/// <param name="ScopeI">The innermost block it stands in, −1 for none.</param>
public readonly record struct Command(int ProgramI, int ScopeI, CommandFlags Flags)
{
    public bool HasBeginInvoke => (Flags & CommandFlags.HasBeginInvoke) != 0;
    public bool HasEndInvoke => (Flags & CommandFlags.HasEndInvoke) != 0;
    public bool HasSustain => (Flags & CommandFlags.HasSustain) != 0;
    public bool NonBlocking => (Flags & CommandFlags.NonBlocking) != 0;
    public bool IsRemained => (Flags & CommandFlags.Remained) != 0;
    public bool IsLoud => (Flags & CommandFlags.IsLoud) != 0;

    /// <summary>Whether the script stands still for as long as the command asks.</summary>
    public bool CanWait => (Flags & (CommandFlags.HasSustain | CommandFlags.NonBlocking)) == CommandFlags.HasSustain;

    public override string ToString() => "ScriptingV2.Command";
}
