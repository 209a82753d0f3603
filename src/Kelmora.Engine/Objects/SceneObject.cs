namespace Kelmora.Engine;

/// <summary>
/// A named node of the world that carries components. It sleeps until it is part of a loaded scene: build the tree
/// first, then add it (<see cref="Scene.Add"/>, or <see cref="Transform.SetParent"/> under a live object). A tree that
/// belongs to no scene is a template.
/// </summary>
public sealed class SceneObject : EngineObject
{
    internal readonly List<Component> ComponentList = new(2);
    internal List<Routine>? Routines;
    private bool _active = true;

    public SceneObject(string name = "", SceneObject? parent = null) : this(name, parent, new Transform()) { }

    /// <summary>Makes an object with a transform of a special class, such as a rectangle of the interface.</summary>
    public SceneObject(string name, SceneObject? parent, Transform transform)
    {
        Name = name;
        Transform = transform;
        transform.SceneObject = this;
        if (parent is not null)
            transform.SetParent(parent.Transform);
    }

    public Transform Transform { get; }

    /// <summary>0 to 31. Cameras and collision queries select objects by their layer.</summary>
    public int Layer { get; set; }

    /// <summary>The scene that the object is in; null for a template.</summary>
    public Scene? Scene => Transform.Root.SceneObject.OwnScene;

    internal Scene? OwnScene { get; set; }

    /// <summary>True from the start of the object's destruction, after which nothing can wake it again.</summary>
    internal bool IsLeaving { get; set; }

    /// <summary>Whether this object itself is switched on; one above it may still be off.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || IsDestroyed)
                return;
            _active = value;
            Lifecycle.Refresh(this);
        }
    }

    /// <summary>True when this object and all above it are switched on, in a scene that is awake.</summary>
    public bool IsLive { get; internal set; }

    public bool IsTemplate => Scene is null && !IsDestroyed;

    public IReadOnlyList<Component> Components => ComponentList;

    public T Add<T>() where T : Component, new() => Add(new T());

    public T Add<T>(T component) where T : Component
    {
        if (component.SceneObject is not null)
            throw new InvalidOperationException($"{component} already sits on an object.");
        component.SceneObject = this;
        component.IsDestroyed = IsDestroyed;
        ComponentList.Add(component);
        Transform.OnComponentAdded(component);
        if (IsLive)
            Lifecycle.Refresh(component);
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in ComponentList)
            if (component is T found && !component.IsDestroyed)
                return found;
        return null;
    }

    public T? GetAbove<T>() where T : class
    {
        for (var transform = Transform; transform is not null; transform = transform.Parent)
            if (transform.SceneObject.Get<T>() is { } found)
                return found;
        return null;
    }

    public void GetBelow<T>(List<T> results, bool includeOff = false) where T : class
    {
        if (!_active && !includeOff)
            return;
        foreach (var component in ComponentList)
            if (component is T found && !component.IsDestroyed)
                results.Add(found);
        for (var i = 0; i < Transform.ChildCount; i++)
            Transform[i].SceneObject.GetBelow(results, includeOff);
    }

    /// <summary>The first component of a class or interface on this object or below, depth first, or null.</summary>
    public T? GetBelow<T>(bool includeOff = false) where T : class
    {
        if (!_active && !includeOff)
            return null;
        if (Get<T>() is { } found)
            return found;
        for (var i = 0; i < Transform.ChildCount; i++)
            if (Transform[i].SceneObject.GetBelow<T>(includeOff) is { } below)
                return below;
        return null;
    }

    /// <summary>
    /// Destroys the object. It counts as destroyed at once, and leaves the tree at the end of the frame.
    /// </summary>
    public void Destroy() => Lifecycle.Destroy(this);

    /// <summary>Destroys the object and removes it from the tree before the method returns.</summary>
    public void DestroyNow() => Lifecycle.DestroyNow(this);
}
