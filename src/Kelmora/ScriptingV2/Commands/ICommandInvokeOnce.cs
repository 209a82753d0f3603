namespace Kelmora.ScriptingV2;

/// <summary>A command that acts once, when the script reaches it.</summary>
public interface ICommandInvokeOnce : ICommand
{
    void Invoke(CommandContext context);
}
