using System.Reflection;
using System.Runtime.CompilerServices;

namespace Kelmora.Engine;

/// <summary>
/// Lets a call that leads to something in the tree lead to its twin: to a method of it, or to a lambda that uses it.
/// All other calls are shared.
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

    /// <summary>Copies what a lambda uses of the tree. Its other data stays shared: it is the builder's.</summary>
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
