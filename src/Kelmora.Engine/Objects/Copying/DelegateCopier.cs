using System.Reflection;
using System.Runtime.CompilerServices;

namespace Kelmora.Engine;

/// <summary>
/// Copies a delegate whose target is in the copied tree, so that it calls the copy of the target. The same goes for
/// lambdas that use something in the tree. All other delegates are shared.
/// </summary>
internal sealed class DelegateCopier : DataCopier
{
    protected override object Make(object source, CopyScope scope)
    {
        var calls = (Delegate)source;
        if (calls.HasSingleTarget)
            return Lead(calls, scope);
        var list = calls.GetInvocationList();
        for (var i = 0; i < list.Length; i++)
            list[i] = Lead(list[i], scope);
        return Delegate.Combine(list)!;
    }

    private static Delegate Lead(Delegate call, CopyScope scope)
    {
        var target = TwinOf(call.Target, scope);
        return ReferenceEquals(target, call.Target) ? call : Delegate.CreateDelegate(call.GetType(), target, call.Method);
    }

    private static object? TwinOf(object? target, CopyScope scope) => target switch
    {
        EngineObject thing => thing.CopyTwin ?? thing,
        not null when IsClosure(target.GetType()) => scope.Find(target) ?? CopyClosure(target, scope),
        _ => target,
    };

    /// <summary>
    /// Copies the captured variables of a lambda if one of them refers to the copied tree; only such references are
    /// changed, all other captured data stays shared.
    /// </summary>
    private static object CopyClosure(object closure, CopyScope scope)
    {
        object? copy = null;
        foreach (var field in FieldCode.FieldsOf(closure.GetType()))
        {
            if (field.FieldType.IsValueType)
                continue;
            var value = field.GetValue(closure);
            var twin = TwinOf(value, scope);
            if (!ReferenceEquals(twin, value))
                field.SetValue(copy ??= ObjectCopier.Clone(closure), twin);
        }
        return scope.Know(closure, copy ?? closure);
    }

    private static bool IsClosure(Type type) => type.IsNestedPrivate && type.IsDefined(typeof(CompilerGeneratedAttribute));
}
