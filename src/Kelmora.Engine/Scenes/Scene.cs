namespace Kelmora.Engine;

/// <summary>
/// A loaded part of the world: an ordered list of root objects that are loaded and unloaded together.
/// </summary>
public sealed class Scene
{
    private static readonly IReadOnlyList<SceneObject> None = [];
    private readonly List<SceneObject> _roots = [];

    internal Scene(string name, int index)
    {
        Name = name;
        Index = index;
    }

    public string Name { get; }

    /// <summary>The build index, or -1 for a scene that was made by <see cref="Scenes.Create"/>.</summary>
    public int Index { get; }

    /// <summary>True from the moment its root objects are awake until its unloading starts.</summary>
    public bool IsLoaded { get; internal set; }

    /// <summary>The root objects in order; empty while the scene is not loaded.</summary>
    public IReadOnlyList<SceneObject> Roots => IsLoaded ? _roots : None;

    /// <summary>Whether objects in the scene may be live; false while the scene is being built.</summary>
    internal bool IsAwake { get; private set; }

    /// <summary>True when the unloading of the scene has started.</summary>
    internal bool IsLeaving { get; set; }

    /// <summary>The root objects, even while the scene is not loaded yet.</summary>
    internal IReadOnlyList<SceneObject> AllRoots => _roots;

    /// <summary>
    /// Adds a tree that belongs to no scene yet. It wakes at once if this scene is awake, or else with the scene.
    /// </summary>
    public SceneObject Add(SceneObject root)
    {
        if (root.IsDestroyed)
            return root;
        root.Transform.Detach();
        Attach(root);
        Lifecycle.Refresh(root);
        return root;
    }

    /// <summary>Adds a new, empty root object.</summary>
    public SceneObject Add(string name) => Add(new SceneObject(name));

    internal void Attach(SceneObject root)
    {
        root.OwnScene = this;
        _roots.Add(root);
    }

    internal void Release(SceneObject root)
    {
        _roots.Remove(root);
        root.OwnScene = null;
    }

    internal int IndexOf(SceneObject root) => _roots.IndexOf(root);

    internal void Move(SceneObject root, int index)
    {
        _roots.Remove(root);
        _roots.Insert(Math.Clamp(index, 0, _roots.Count), root);
    }

    /// <summary>Wakes the finished scene. All of its objects exist before the first callback runs.</summary>
    internal void Wake()
    {
        IsAwake = true;
        Lifecycle.Wake(_roots);
    }

    internal void TearDown()
    {
        IsLeaving = true;
        IsLoaded = false;
        // Objects that are added while the scene is torn down never wake, and are destroyed with it.
        IsAwake = false;
        while (_roots.Count > 0)
            _roots[0].DestroyNow();
    }
}
