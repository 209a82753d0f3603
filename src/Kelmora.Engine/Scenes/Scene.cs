namespace Kelmora.Engine;

/// <summary>A loaded piece of the world: an ordered list of root objects that come and go together.</summary>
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

    /// <summary>The build index, or -1 for a scene that was made by hand.</summary>
    public int Index { get; }

    /// <summary>True from the moment its roots are there and awake until its unloading starts.</summary>
    public bool IsLoaded { get; internal set; }

    /// <summary>The root objects in order; none while the scene is not loaded.</summary>
    public IReadOnlyList<SceneObject> Roots => IsLoaded ? _roots : None;

    /// <summary>Whether objects in it may be live; false while it is built.</summary>
    internal bool IsAwake { get; private set; }

    /// <summary>Its unloading has started.</summary>
    internal bool IsLeaving { get; set; }

    /// <summary>The root objects, also those of a scene that is only just waking.</summary>
    internal IReadOnlyList<SceneObject> AllRoots => _roots;

    /// <summary>Makes a tree that belongs to no scene yet part of this one; it wakes when the scene does.</summary>
    public SceneObject Add(SceneObject root)
    {
        if (root.IsDestroyed)
            return root;
        root.Transform.Detach();
        Attach(root);
        Lifecycle.Refresh(root);
        return root;
    }

    /// <summary>A new, empty root object.</summary>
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

    /// <summary>Wakes everything that was built: all of it exists before the first callback runs.</summary>
    internal void Wake()
    {
        IsAwake = true;
        Lifecycle.Wake(_roots);
    }

    internal void TearDown()
    {
        IsLeaving = true;
        IsLoaded = false;
        // What the leaving still add to the scene never wakes, and leaves with them.
        IsAwake = false;
        while (_roots.Count > 0)
            _roots[0].DestroyNow();
    }
}
