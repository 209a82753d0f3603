using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>A set of words that scripts may use.</summary>
public interface IInstructionCompiler
{
    /// <summary>
    /// When one of its words comes next, takes it with its arguments, emits code through the compiler and returns the
    /// compiler's result. Otherwise leaves the text alone and returns the default, so that another set may try.
    /// </summary>
    CompileResult Compile(ref TextParser parser, RoutineCompiler compiler);
}
