using System.Reflection;

namespace Kelmora.Engine;

/// <summary>Copies object trees: authored fields deeply, references inside the tree into the copy, assets shared.</summary>
public static class Template
{
    /// <summary>
    /// A copy under a parent, or at the root of the active scene, with the source's name and local placement.
    /// Created switched off when asked, so that it can be set up before it wakes.
    /// </summary>
    public static SceneObject Instantiate(SceneObject source, SceneObject? parent = null, bool active = true, bool takeParentLayer = false)
    {
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = CopyTree(source, null, copies);
        foreach (var (from, to) in copies)
            if (from is Component component)
                CopyFields(component, (Component)to, copies);
        copy.Active = active;
        if (takeParentLayer && parent is not null)
            SetLayer(copy, parent.Layer);
        if (parent is not null)
            copy.Transform.SetParent(parent.Transform);
        else
            Scenes.Active.Add(copy);
        return copy;
    }

    /// <summary>Copies the tree of a component's object and gives the component's copy.</summary>
    public static T Instantiate<T>(T source, SceneObject? parent = null, bool active = true, bool takeParentLayer = false) where T : Component =>
        (T)Instantiate(source.SceneObject, parent, active, takeParentLayer).ComponentList[source.SceneObject.ComponentList.IndexOf(source)];

    private static void SetLayer(SceneObject thing, int layer)
    {
        thing.Layer = layer;
        foreach (var child in thing.Transform)
            SetLayer(child.SceneObject, layer);
    }

    private static SceneObject CopyTree(SceneObject source, SceneObject? parent, Dictionary<object, object> copies)
    {
        var transform = (Transform)Activator.CreateInstance(source.Transform.GetType())!;
        var copy = new SceneObject(source.Name, parent, transform) { Layer = source.Layer, Active = source.Active };
        transform.CopyPlacement(source.Transform);
        copies[source] = copy;
        copies[source.Transform] = transform;
        foreach (var component in source.ComponentList)
        {
            var twin = copy.Add((Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!);
            twin.CopySwitch(component);
            copies[component] = twin;
        }
        foreach (var child in source.Transform)
            CopyTree(child.SceneObject, copy, copies);
        return copy;
    }

    private static void CopyFields(object from, object to, Dictionary<object, object> copies)
    {
        for (var type = from.GetType(); type is not null && type != typeof(Component) && type != typeof(object); type = type.BaseType)
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (from is not Component || IsAuthored(field, type))
                    field.SetValue(to, CopyValue(field.GetValue(from), copies));
    }

    private static bool IsAuthored(FieldInfo field, Type type)
    {
        if (field.IsDefined(typeof(AuthoredAttribute)))
            return true;
        if (field.IsPublic)
            return !field.IsDefined(typeof(NotAuthoredAttribute));
        return field.Name.StartsWith('<')
            && type.GetProperty(field.Name[1..field.Name.IndexOf('>')],
                BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)?.IsDefined(typeof(AuthoredAttribute)) == true;
    }

    private static object? CopyValue(object? value, Dictionary<object, object> copies)
    {
        if (value is null or string or Type or Delegate || value.GetType().IsPrimitive || value.GetType().IsEnum)
            return value;
        if (copies.TryGetValue(value, out var known))
            return known;
        if (value is EngineObject)
            return value;
        if (value is Array array)
        {
            var twin = (Array)array.Clone();
            copies[value] = twin;
            if (!array.GetType().GetElementType()!.IsPrimitive && array.Rank == 1)
                for (var i = 0; i < array.Length; i++)
                    twin.SetValue(CopyValue(array.GetValue(i), copies), i);
            return twin;
        }
        var copy = System.Runtime.CompilerServices.RuntimeHelpers.GetUninitializedObject(value.GetType());
        if (!value.GetType().IsValueType)
            copies[value] = copy;
        CopyFields(value, copy, copies);
        return copy;
    }
}
