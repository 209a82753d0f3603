using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>A command that compiles its own arguments.</summary>
public interface ICommandCompiler : ICommand
{
    /// <summary>
    /// Compiles a use of the command. It is called on the object that all scripts share, which emits a call of
    /// itself or of another command.
    /// </summary>
    CompileResult Compile(TextParser arguments, RoutineCompiler compiler);
}
