namespace Kelmora.ScriptingV2;

/// <summary>The state of the current step, which commands can change.</summary>
internal struct CommandContextData
{
    /// <summary>The command at which the script stood when the step began.</summary>
    public int CurrentCommand;

    /// <summary>The command to which the script goes next.</summary>
    public int NextCommand;

    /// <summary>
    /// The command which the script has to reach at least, as required by commands of this step, or -1.
    /// </summary>
    public int MinimumCommand;

    /// <summary>The command that has asked the script to wait, or -1.</summary>
    public int StalledCommand;
}
