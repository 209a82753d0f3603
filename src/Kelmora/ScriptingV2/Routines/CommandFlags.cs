namespace Kelmora.ScriptingV2;

[Flags]
public enum CommandFlags : byte
{
    None = 0,

    /// <summary>The command runs when the script reaches it.</summary>
    HasBeginInvoke = 1,

    /// <summary>The command runs again when it ends.</summary>
    HasEndInvoke = 2,

    /// <summary>
    /// The command runs in every step while the script waits for it, or is in the block that the command begins.
    /// </summary>
    HasSustain = 4,

    /// <summary>The script doesn't wait for the command.</summary>
    NonBlocking = 16,

    /// <summary>The effect should last longer than the block. The command has to take care of that itself.</summary>
    Remained = 32,

    /// <summary>The command starts only while commands that the player sees or hears are allowed.</summary>
    IsLoud = 64,
}
