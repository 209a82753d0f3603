namespace Kelmora.ScriptingV2;

/// <summary>A step of a script: a group of instructions that begin, wait and end together.</summary>
/// <param name="ProgramI">The index after the last byte of the command.</param>
/// <param name="ScopeI">The index of the innermost block that contains the command, or -1.</param>
public readonly record struct Command(int ProgramI, int ScopeI, CommandFlags Flags)
{
    public bool HasBeginInvoke => (Flags & CommandFlags.HasBeginInvoke) != 0;
    public bool HasEndInvoke => (Flags & CommandFlags.HasEndInvoke) != 0;
    public bool HasSustain => (Flags & CommandFlags.HasSustain) != 0;
    public bool NonBlocking => (Flags & CommandFlags.NonBlocking) != 0;
    public bool IsRemained => (Flags & CommandFlags.Remained) != 0;
    public bool IsLoud => (Flags & CommandFlags.IsLoud) != 0;

    /// <summary>True when the command can make the script wait.</summary>
    public bool CanWait => (Flags & (CommandFlags.HasSustain | CommandFlags.NonBlocking)) == CommandFlags.HasSustain;

    public override string ToString() => "ScriptingV2.Command";
}
