namespace Kelmora.ScriptingV2;

/// <summary>Provides a single object of type <typeparamref name="T"/> to commands.</summary>
public interface ITypedValueConverter<T>
{
    T? GetValue();
}
