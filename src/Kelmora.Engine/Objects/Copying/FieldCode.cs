using System.Collections.Concurrent;
using System.Linq;
using System.Reflection;
using System.Reflection.Emit;

namespace Kelmora.Engine;

/// <summary>
/// Generates, once per type, the code that constructs it and copies its fields, including private ones.
/// </summary>
internal static class FieldCode
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, Delegate> Constructors = new();

    public delegate void TakeOver(Component source, Component copy, CopyScope scope);

    public static Func<T> Constructor<T>(Type type) => (Func<T>)Constructors.GetOrAdd(type, static type =>
    {
        var constructor = type.GetConstructor(Own, [])
            ?? throw new InvalidOperationException($"{type} cannot be copied: it has no constructor without parameters.");
        var (method, code) = Begin(typeof(T), []);
        code.Emit(OpCodes.Newobj, constructor);
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate(typeof(Func<T>));
    });

    /// <summary>
    /// Generates the code that copies the authored fields of a component, so that the copy shares no data with its
    /// source that belongs to the source alone.
    /// </summary>
    public static TakeOver TakeOverFields(Type type)
    {
        var (method, code) = Begin(typeof(void), [typeof(Component), typeof(Component), typeof(CopyScope)]);
        for (; type != typeof(Component); type = type.BaseType!)
            foreach (var field in type.GetFields(Own))
            {
                if (!IsAuthored(field))
                    continue;
                code.Emit(OpCodes.Ldarg_1);
                code.Emit(OpCodes.Ldarg_0);
                code.Emit(OpCodes.Ldfld, field);
                code.Emit(OpCodes.Stfld, field);
                EmitSeparate(code, OpCodes.Ldarg_1, OpCodes.Ldarg_2, field);
            }
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<TakeOver>();
    }

    /// <summary>
    /// Generates the code that makes the fields of a plain object or value independent of its source, after all of them
    /// were copied bit by bit. Null when no field needs it.
    /// </summary>
    public static TDelegate? SeparateFields<TDelegate>(Type type, Type argument) where TDelegate : Delegate
    {
        var (method, code) = Begin(typeof(void), [argument, typeof(CopyScope)]);
        var isNeeded = false;
        for (var at = type; at is not null && at != typeof(object) && at != typeof(ValueType); at = at.BaseType)
            foreach (var field in at.GetFields(Own))
            {
                if (field.IsDefined(typeof(NotAuthoredAttribute)))
                {
                    code.Emit(OpCodes.Ldarg_0);
                    code.Emit(OpCodes.Ldflda, field);
                    code.Emit(OpCodes.Initobj, field.FieldType);
                    isNeeded = true;
                    continue;
                }
                isNeeded |= EmitSeparate(code, OpCodes.Ldarg_0, OpCodes.Ldarg_1, field);
            }
        code.Emit(OpCodes.Ret);
        return isNeeded ? method.CreateDelegate<TDelegate>() : null;
    }

    public static IEnumerable<FieldInfo> FieldsOf(Type type)
    {
        for (var at = type; at is not null; at = at.BaseType)
            foreach (var field in at.GetFields(Own))
                yield return field;
    }

    /// <summary>The fields behind a component's automatic properties that everyone can set, and that are not copied.</summary>
    public static FieldInfo[] UncopiedProperties(Type type) =>
        [.. FieldsOf(type).Where(static field => !IsAuthored(field) && PropertyOf(field)?.SetMethod is { IsPublic: true })];

    /// <summary>
    /// The automatic property whose value is in this field, or null. The compiler names such a field after the property,
    /// in angle brackets.
    /// </summary>
    public static PropertyInfo? PropertyOf(FieldInfo field) =>
        field.Name.StartsWith('<') ? field.DeclaringType!.GetProperty(field.Name[1..field.Name.IndexOf('>')], Own) : null;

    private static bool EmitSeparate(ILGenerator code, OpCode owner, OpCode scope, FieldInfo field)
    {
        if (!Sharing.IsOwned(field.FieldType))
            return false;
        if (typeof(EngineObject).IsAssignableFrom(field.FieldType))
        {
            code.Emit(owner);
            code.Emit(owner);
            code.Emit(OpCodes.Ldfld, field);
            code.Emit(OpCodes.Call, typeof(CopyScope).GetMethod(nameof(CopyScope.TwinOf))!);
            code.Emit(OpCodes.Stfld, field);
            return true;
        }
        code.Emit(owner);
        code.Emit(OpCodes.Ldflda, field);
        code.Emit(scope);
        code.Emit(OpCodes.Call, typeof(Separate<>).MakeGenericType(field.FieldType).GetMethod(nameof(Separate<int>.Apply))!);
        return true;
    }

    private static (DynamicMethod Method, ILGenerator Code) Begin(Type result, Type[] arguments)
    {
        var method = new DynamicMethod("", result, arguments, typeof(FieldCode).Module, skipVisibility: true);
        return (method, method.GetILGenerator());
    }

    private static bool IsAuthored(FieldInfo field)
    {
        if (field.IsDefined(typeof(AuthoredAttribute)))
            return true;
        if (field.IsPublic)
            return !field.IsDefined(typeof(NotAuthoredAttribute));
        return PropertyOf(field)?.IsDefined(typeof(AuthoredAttribute)) == true;
    }
}
