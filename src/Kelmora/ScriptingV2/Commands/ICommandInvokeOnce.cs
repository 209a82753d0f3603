namespace Kelmora.ScriptingV2;

/// <summary>A word that acts when the script reaches it.</summary>
public interface ICommandInvokeOnce : ICommand
{
    void Invoke(CommandContext context);
}
