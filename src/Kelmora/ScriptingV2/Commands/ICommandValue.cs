namespace Kelmora.ScriptingV2;

/// <summary>A command that returns a value to the expression in which it is used.</summary>
public interface ICommandValue : ICommand
{
    EvalVariable GetValue(CommandContext context);
}
