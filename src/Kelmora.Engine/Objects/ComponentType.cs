using System.Collections.Concurrent;
using System.Reflection;

namespace Kelmora.Engine;

/// <summary>What the engine needs to know of a component class, found out once.</summary>
internal sealed class ComponentType
{
    private static readonly ConcurrentDictionary<Type, ComponentType> Known = new();

    public readonly int Order;
    public readonly bool HasFirstFrame;
    public readonly bool HasFrame;
    public readonly bool HasAfterFrame;

    private ComponentType(Type type)
    {
        Order = type.GetCustomAttribute<FrameOrderAttribute>(inherit: true)?.Order ?? 0;
        HasFirstFrame = Overrides(type, "OnFirstFrame");
        HasFrame = Overrides(type, "OnFrame");
        HasAfterFrame = Overrides(type, "OnAfterFrame");
    }

    public static ComponentType Of(Type type) => Known.GetOrAdd(type, static t => new ComponentType(t));

    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Component);
}
