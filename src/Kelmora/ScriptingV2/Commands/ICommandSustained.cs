namespace Kelmora.ScriptingV2;

/// <summary>A word the script can wait on.</summary>
public interface ICommandSustained : ICommand
{
    /// <summary>Called on every step; the script goes on unless <see cref="CommandContext.SetStalled"/> is called.</summary>
    void Sustain(CommandContext context);
}
