namespace Kelmora.ScriptingV2;

[Flags]
public enum CommandFlags : byte
{
    None = 0,

    /// <summary>Runs when it begins.</summary>
    HasBeginInvoke = 1,

    /// <summary>Runs when it ends.</summary>
    HasEndInvoke = 2,

    /// <summary>Runs on every step while the script waits on it, or stands in the block it heads.</summary>
    HasSustain = 4,

    /// <summary>The script does not wait on it.</summary>
    NonBlocking = 16,

    /// <summary>Its effect is meant to outlive its block; the command sees to that itself.</summary>
    Remained = 32,

    /// <summary>Begins only in executions that may be heard and seen.</summary>
    IsLoud = 64,
}
