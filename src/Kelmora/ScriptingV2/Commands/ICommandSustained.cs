namespace Kelmora.ScriptingV2;

/// <summary>A command that can make the script wait.</summary>
public interface ICommandSustained : ICommand
{
    /// <summary>
    /// Called in every step. The script goes on to the next command unless
    /// <see cref="CommandContext.SetStalled"/> is called.
    /// </summary>
    void Sustain(CommandContext context);
}
