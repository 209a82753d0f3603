namespace Kelmora.ScriptingV2;

/// <summary>A word whose effect lasts until the script leaves its block, or ends.</summary>
public interface ICommandInvoke : ICommand
{
    /// <summary>The end is told even when the beginning failed.</summary>
    void Register(CommandContext context, bool enable);
}
