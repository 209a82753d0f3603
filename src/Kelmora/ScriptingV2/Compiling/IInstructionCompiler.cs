using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>A set of words that scripts can use.</summary>
public interface IInstructionCompiler
{
    /// <summary>
    /// Compiles the word that comes next, with its arguments, if the word belongs to this set. Otherwise leaves the
    /// text unchanged and returns the default value, so that another set can try.
    /// </summary>
    CompileResult Compile(ref TextParser parser, RoutineCompiler compiler);
}
