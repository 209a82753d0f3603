using Kelmora.Foundation;

namespace Kelmora.Missions;

/// <summary>Gives things of the world the names by which scripts know them: <c>$Dune</c>.</summary>
public sealed class VariableCollection : Component
{
    /// <summary>The names. If two are the same, the first one counts.</summary>
    public VariableBinding[] Variables = [];

    public struct VariableBinding
    {
        /// <summary>The name without the dollar sign.</summary>
        public string Identifier;

        public Modes Mode;
        public EngineObject? Reference;

        /// <summary>A note for the author.</summary>
        public string? Errors;

        /// <summary>How the name is used, for the author.</summary>
        public enum Modes
        {
            None = 0,
            Referenced = 1,
            Invalid = 2,
        }
    }

    public int GetIndex(TextParser name)
    {
        for (var i = 0; i < Variables.Length; i++)
            if (name.Equals(Variables[i].Identifier))
                return i;
        return -1;
    }

    public object? GetValueAs(TextParser name, Type? type) => GetIndex(name) is >= 0 and var index ? GetValueAs(index, type) : null;

    /// <summary>The thing with this index, also when it has been destroyed: a script may ask whether it has.</summary>
    public object? GetValueAs(int index, Type? type)
    {
        var reference = Variables[index].Reference;
        return reference.IsAlive() ? ConvertReference(reference, type) : reference;
    }

    public static T? ConvertReference<T>(object? reference) where T : class => ConvertReference(reference, typeof(T)) as T;

    /// <summary>Returns the thing itself when it is of the type, or else a component of that type on the same object.</summary>
    public static object? ConvertReference(object? reference, Type? type)
    {
        if (reference is null || type is null || type.IsInstanceOfType(reference))
            return reference;
        var owner = reference switch
        {
            SceneObject thing when thing.IsAlive() => thing,
            Component component when component.IsAlive() => component.SceneObject,
            Transform transform when transform.SceneObject.IsAlive() => transform.SceneObject,
            _ => null,
        };
        if (owner is null)
            return null;
        // A request for any component gets the transform, which every object has.
        if (type == typeof(Transform) || type == typeof(Component))
            return owner.Transform;
        if (type == typeof(SceneObject))
            return owner;
        if (type.IsInterface || typeof(Component).IsAssignableFrom(type))
            foreach (var component in owner.Components)
                if (type.IsInstanceOfType(component))
                    return component;
        return null;
    }
}
