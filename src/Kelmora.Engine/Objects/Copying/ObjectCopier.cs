/*
 * Clones an object bit by bit, then lets code generated for its type separate what must not be
 * shared.
 */
using System.Reflection;

namespace Kelmora.Engine;

/// <summary>Copies a plain object with all its fields.</summary>
internal sealed class ObjectCopier(Type type) : DataCopier
{
    private delegate void Method(object copy, CopyScope scope);

    internal static readonly Func<object, object> Clone =
        typeof(object).GetMethod("MemberwiseClone", BindingFlags.Instance | BindingFlags.NonPublic)!.CreateDelegate<Func<object, object>>();

    private readonly Method? _separate = FieldCode.SeparateFields<Method>(type, typeof(object));

    protected override object Make(object source, CopyScope scope)
    {
        // Known to the scope before its fields are separated, so a cycle back to the source ends
        // at this copy.
        var copy = scope.Know(source, Clone(source));
        _separate?.Invoke(copy, scope);
        return copy;
    }
}
