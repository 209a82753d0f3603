namespace Kelmora.ScriptingV2;

/// <summary>A command whose effect lasts until the script leaves the command's block, or ends.</summary>
public interface ICommandInvoke : ICommand
{
    /// <summary>Starts or ends the effect. The end is also called when the start has failed.</summary>
    void Register(CommandContext context, bool enable);
}
