namespace Kelmora.ScriptingV2;

/// <summary>The step in progress, which commands may steer.</summary>
internal struct CommandContextData
{
    /// <summary>Where the counter stood when the step began.</summary>
    public int CurrentCommand;

    /// <summary>Where it is to go.</summary>
    public int NextCommand;

    /// <summary>How far commands have sent it at least, −1 when none did.</summary>
    public int MinimumCommand;

    /// <summary>The command that asked to wait, −1 for none.</summary>
    public int StalledCommand;
}
