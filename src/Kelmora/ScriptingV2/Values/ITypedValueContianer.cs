using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>Hands commands an object of the type they ask for, by name.</summary>
public interface ITypedValueContianer<T>
{
    T? GetValue(ref TextParser name);
}
