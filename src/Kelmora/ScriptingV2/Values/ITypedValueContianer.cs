using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>Provides objects of type <typeparamref name="T"/> to commands, by name.</summary>
public interface ITypedValueContianer<T>
{
    T? GetValue(ref TextParser name);
}
