using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>Answers names for scripts.</summary>
public interface IValueContainer
{
    /// <summary>Takes the name it knows from the text; leaves the text alone when it knows none.</summary>
    EvalVariable GetValue(ref TextParser name);
}
