namespace Kelmora.ScriptingV2;

/// <summary>A word that has a value, asked for whenever the expression around it is computed.</summary>
public interface ICommandValue : ICommand
{
    EvalVariable GetValue(CommandContext context);
}
