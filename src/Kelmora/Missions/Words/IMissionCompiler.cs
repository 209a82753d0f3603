using Kelmora.Foundation;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

/// <summary>A set of words for the scripts of missions. A kind of mission may bring its own.</summary>
public interface IMissionCompiler
{
    /// <summary>Takes one of its words with its arguments, or leaves the text alone and returns the default.</summary>
    CompileResult Compile(ref TextParser parser, RoutineCompiler compiler, MissionCompiler mission);
}
