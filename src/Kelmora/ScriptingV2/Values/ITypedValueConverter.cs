namespace Kelmora.ScriptingV2;

/// <summary>Hands commands the one object it has of the type they ask for.</summary>
public interface ITypedValueConverter<T>
{
    T? GetValue();
}
