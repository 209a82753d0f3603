using System.Collections;
using System.Reflection;

namespace Kelmora.Engine;

/// <summary>Decides what a copy shares with its source, and what it gets a copy of.</summary>
internal static class Sharing
{
    /// <summary>True when a field of this type may hold something that a copy must not share with its source.</summary>
    public static bool IsOwned(Type type)
    {
        if (type.IsPrimitive || type.IsEnum || type.IsPointer || type == typeof(string))
            return false;
        if (type.IsValueType)
        {
            foreach (var field in FieldCode.FieldsOf(type))
                if (field.FieldType != type && IsOwned(field.FieldType))
                    return true;
            return false;
        }
        return type.IsInterface || type.IsAssignableFrom(typeof(Component)) || type.IsAssignableFrom(typeof(Transform)) || !IsShared(type);
    }

    /// <summary>True when objects of exactly this class are shared between a copy and its source.</summary>
    public static bool IsShared(Type type)
    {
        if (typeof(Component).IsAssignableFrom(type) || typeof(Transform).IsAssignableFrom(type) || type == typeof(SceneObject))
            return false;
        if (typeof(EngineObject).IsAssignableFrom(type) || type == typeof(Scene) || type == typeof(string))
            return true;
        if (type.IsArray || typeof(Delegate).IsAssignableFrom(type))
            return false;
        if (type.Namespace is { } space && (space == "System" || space.StartsWith("System.", StringComparison.Ordinal)))
            return !typeof(IEnumerable).IsAssignableFrom(type) || !space.StartsWith("System.Collections", StringComparison.Ordinal);
        // A disposable object holds something, such as a file or a buffer, that must not be copied.
        return typeof(IDisposable).IsAssignableFrom(type) || typeof(MemberInfo).IsAssignableFrom(type);
    }
}
