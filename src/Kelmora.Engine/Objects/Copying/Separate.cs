using System.Runtime.CompilerServices;

namespace Kelmora.Engine;

/// <summary>Makes a value independent of its source, after it was copied bit by bit.</summary>
internal static class Separate<T>
{
    private delegate void Method(ref T value, CopyScope scope);

    private static readonly Method? Fields = typeof(T).IsValueType
        ? FieldCode.SeparateFields<Method>(typeof(T), typeof(T).MakeByRefType())
        : null;

    // The copier last used is kept, because a field mostly holds objects of the same class.
    private static Type? _lastType;
    private static DataCopier? _lastCopier;

    public static void Apply(ref T value, CopyScope scope)
    {
        if (typeof(T).IsValueType)
        {
            Fields?.Invoke(ref value, scope);
            return;
        }
        object? source = value;
        if (source is null)
            return;
        if (source is EngineObject thing)
        {
            source = CopyScope.TwinOf(thing);
        }
        else
        {
            if (_lastType != source.GetType())
            {
                _lastCopier = DataCopier.Of(source.GetType());
                _lastType = source.GetType();
            }
            if (_lastCopier is null)
                return;
            source = _lastCopier.Copy(source, scope);
        }
        // Safe without a check, because a copy is of the same class as its source.
        value = Unsafe.As<object?, T>(ref source);
    }
}
