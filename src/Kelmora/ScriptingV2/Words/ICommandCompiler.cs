using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>A word that reads its arguments in its own way.</summary>
public interface ICommandCompiler : ICommand
{
    /// <summary>Called on the one command that stands for the word; it emits itself or another.</summary>
    CompileResult Compile(TextParser arguments, RoutineCompiler compiler);
}
