using System.Collections.Concurrent;
using System.Reflection;

namespace Kelmora.Engine;

/// <summary>
/// What the engine has to know of a component class, such as its frame order and the callbacks it overrides; found out
/// once per class.
/// </summary>
internal sealed class ComponentType
{
    private static readonly ConcurrentDictionary<Type, ComponentType> Known = new();

    public readonly float Order;
    public readonly bool HasFirstFrame;
    public readonly bool HasFrame;
    public readonly bool HasAfterFrame;
    public readonly bool HasParentChanged;

    private readonly Type _type;
    private Func<Component>? _construct;
    private FieldCode.TakeOver? _takeOver;
    private FieldInfo[]? _uncopied;

    private ComponentType(Type type)
    {
        _type = type;
        Order = type.GetCustomAttribute<FrameOrderAttribute>(inherit: true)?.Order ?? 0;
        HasFirstFrame = Overrides(type, "OnFirstFrame");
        HasFrame = Overrides(type, "OnFrame");
        HasAfterFrame = Overrides(type, "OnAfterFrame");
        HasParentChanged = Overrides(type, "OnParentChanged");
    }

    public static ComponentType Of(Type type) => Known.GetOrAdd(type, static t => new ComponentType(t));

    /// <summary>Makes a new component of this class that is on no object yet.</summary>
    public Component Construct() => (_construct ??= FieldCode.Constructor<Component>(_type))();

    /// <summary>Copies the authored fields of a component to its copy.</summary>
    public void TakeOverFields(Component source, Component copy, CopyScope scope) =>
        (_takeOver ??= FieldCode.TakeOverFields(_type))(source, copy, scope);

    /// <summary>
    /// Throws when a template has got a value in a property that is not copied, so that its copies would lack the value.
    /// </summary>
    /// <param name="unset">A new component of this class.</param>
    public void CheckProperties(Component template, Component unset)
    {
        foreach (var field in _uncopied ??= FieldCode.UncopiedProperties(_type))
            if (!Equals(field.GetValue(template), field.GetValue(unset)))
                throw new InvalidOperationException($"The template \"{template.Name}\" has a value in {_type.Name}.{FieldCode.PropertyOf(field)!.Name}, "
                    + "which its copies would lack. Mark the property [Authored], or give it a private setter.");
    }

    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Component);
}
