using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>Provides values to scripts, by name.</summary>
public interface IValueContainer
{
    /// <summary>
    /// Takes a known name from the text and returns its value. Leaves the text unchanged when the name is unknown.
    /// </summary>
    EvalVariable GetValue(ref TextParser name);
}
