using System.Collections.Concurrent;

namespace Kelmora.Engine;

/// <summary>Copies plain data of one type.</summary>
internal abstract class DataCopier
{
    private static readonly ConcurrentDictionary<Type, DataCopier?> Known = new();

    /// <summary>The copier for a type; null for a type whose objects are shared.</summary>
    public static DataCopier? Of(Type type) => Known.GetOrAdd(type, static type => Choose(type));

    public object Copy(object source, CopyScope scope) => MayMeetAgain && scope.Find(source) is { } known ? known : Make(source, scope);

    /// <summary>
    /// Whether all references to the same data must lead to one copy. False for data without references of its own:
    /// there, each field gets a separate copy.
    /// </summary>
    protected virtual bool MayMeetAgain => true;

    protected abstract object Make(object source, CopyScope scope);

    private static DataCopier? Choose(Type type)
    {
        if (type.IsArray)
            return Create(typeof(ArrayCopier<>), type.GetElementType()!);
        if (typeof(Delegate).IsAssignableFrom(type))
            return new DelegateCopier();
        if (type.IsGenericType)
        {
            var shape = type.GetGenericTypeDefinition();
            if (shape == typeof(List<>))
                return Create(typeof(ListCopier<>), type.GetGenericArguments());
            if (shape == typeof(HashSet<>))
                return Create(typeof(SetCopier<>), type.GetGenericArguments());
            if (shape == typeof(Dictionary<,>))
                return Create(typeof(MapCopier<,>), type.GetGenericArguments());
        }
        return Sharing.IsShared(type) || type.IsValueType && !Sharing.IsOwned(type) ? null : new ObjectCopier(type);
    }

    private static DataCopier Create(Type copier, params Type[] arguments) =>
        (DataCopier)Activator.CreateInstance(copier.MakeGenericType(arguments))!;
}
