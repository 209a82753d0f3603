using System.Runtime.CompilerServices;

namespace Kelmora.Engine;

/// <summary>Makes a value that was just copied as it is independent of its source.</summary>
internal static class Separate<T>
{
    private delegate void Method(ref T value, CopyScope scope);

    private static readonly Method? Fields = typeof(T).IsValueType
        ? FieldCode.SeparateFields<Method>(typeof(T), typeof(T).MakeByRefType())
        : null;

    public static void Apply(ref T value, CopyScope scope)
    {
        if (typeof(T).IsValueType)
        {
            Fields?.Invoke(ref value, scope);
        }
        else if (value is not null)
        {
            var copy = scope.Copy(value);
            // A copy is of the same class as its source.
            value = Unsafe.As<object, T>(ref copy);
        }
    }
}
