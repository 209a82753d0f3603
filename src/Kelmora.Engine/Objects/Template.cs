namespace Kelmora.Engine;

/// <summary>Copies object trees: authored fields deeply, references inside the tree into the copy, assets shared.</summary>
public static class Template
{
    /// <summary>
    /// A copy under a parent, or at the root of the active scene, with the source's name and local placement.
    /// Created switched off when asked, so that it can be set up before it wakes.
    /// </summary>
    public static SceneObject Instantiate(SceneObject source, SceneObject? parent = null, bool active = true, bool takeParentLayer = false) =>
        Place(Copy(source), parent, active, takeParentLayer);

    /// <summary>Copies the tree of a component's object and gives the component's copy.</summary>
    public static T Instantiate<T>(T source, SceneObject? parent = null, bool active = true, bool takeParentLayer = false) where T : Component
    {
        var (copy, component) = CopyScope.CopyTree(source.SceneObject, source);
        Place(copy, parent, active, takeParentLayer);
        return (T)component!;
    }

    /// <summary>A copy that belongs to no scene: a template of its own.</summary>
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
