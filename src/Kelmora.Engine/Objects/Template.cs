namespace Kelmora.Engine;

/// <summary>
/// Copies trees of objects: authored fields are copied deeply, references within the tree lead into the copy, and
/// assets are shared.
/// </summary>
public static class Template
{
    /// <summary>
    /// True when it is an error to copy a template that has got a value in a property without <see cref="AuthoredAttribute"/>,
    /// as copies would lack that value. On in debug builds and in tests.
    /// </summary>
    public static bool IsStrict { get; set; } = IsDebugBuild;

#if DEBUG
    private static bool IsDebugBuild => true;
#else
    private static bool IsDebugBuild => false;
#endif

    /// <summary>
    /// Makes a copy under a parent, or at the root of the active scene, with the name and local placement of the
    /// source. With <paramref name="active"/> false the copy starts switched off, so that it can be set up before it
    /// wakes.
    /// </summary>
    public static SceneObject Instantiate(SceneObject source, SceneObject? parent = null, bool active = true, bool takeParentLayer = false) =>
        Place(Copy(source), parent, active, takeParentLayer);

    /// <summary>
    /// Copies the whole object that a component is on, with everything below, and returns the copy of that component.
    /// </summary>
    public static T Instantiate<T>(T source, SceneObject? parent = null, bool active = true, bool takeParentLayer = false) where T : Component
    {
        var (copy, component) = CopyScope.CopyTree(source.SceneObject, source);
        Place(copy, parent, active, takeParentLayer);
        return (T)component!;
    }

    /// <summary>Makes a copy that belongs to no scene, and so is a template itself.</summary>
    public static SceneObject Copy(SceneObject source) => CopyScope.CopyTree(source).Copy;

    private static SceneObject Place(SceneObject copy, SceneObject? parent, bool active, bool takeParentLayer)
    {
        copy.Active = active;
        if (parent is null)
        {
            Scenes.Active.Add(copy);
            return copy;
        }
        if (takeParentLayer)
            SetLayer(copy, parent.Layer);
        copy.Transform.SetParent(parent.Transform);
        return copy;
    }

    private static void SetLayer(SceneObject thing, int layer)
    {
        thing.Layer = layer;
        foreach (var child in thing.Transform)
            SetLayer(child.SceneObject, layer);
    }
}
