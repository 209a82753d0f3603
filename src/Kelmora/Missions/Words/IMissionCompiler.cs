using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

/// <summary>A set of words for the scripts of missions. A kind of mission may bring its own.</summary>
public interface IMissionCompiler
{
    /// <summary>Compiles one of its words with its arguments. Any other text is left alone, and the default is returned.</summary>
    CompileResult Compile(ref TextParser parser, RoutineCompiler compiler, MissionCompiler mission);
}
