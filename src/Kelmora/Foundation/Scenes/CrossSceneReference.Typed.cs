namespace Kelmora.Foundation;

/// <summary>
/// Refers to a component of a scene that may not be loaded yet. Awaiting or resolving the reference loads the scene,
/// which then stays loaded until the game restarts.
/// </summary>
public partial class CrossSceneReference<T>(SceneReference scene, string objectName) where T : Component
{
    private T? _instance;

    /// <summary>Refers to a component that exists without a scene, such as a template.</summary>
    public CrossSceneReference(T instance) : this(default, instance.Name) => _instance = instance;

    public virtual bool IsValid => Scene.IsValid;
    public virtual SceneReference Scene => scene;
    public virtual string ObjectName => objectName;

    /// <summary>The component that was last found, or null when there is none or it was destroyed.</summary>
    public T? Instance => _instance.IsAlive() ? _instance : null;

    /// <summary>Searches the scene for the component again, without loading the scene.</summary>
    public T? FindObjectNoLoad()
    {
        _instance = CrossSceneReferences.GetInstance(Scene, ObjectName) as T;
        return Instance;
    }

    public T? ResolveObjectNoLoad() => IsValid ? FindObjectNoLoad() : null;

    /// <summary>Returns the component, or null while its scene isn't loaded.</summary>
    public T? GetObjectNoLoad() => Instance ?? ResolveObjectNoLoad();

    /// <summary>
    /// Returns the component. While its scene isn't loaded, this returns null and starts to load the scene.
    /// </summary>
    public T? ResolveObject() => GetObjectNoLoad() ?? ResolveObject(null);

    /// <summary>
    /// Passes the component to the callback, at once or when its scene has loaded. The component is null when
    /// the loaded scene lacks it.
    /// </summary>
    public T? ResolveObject(Action<T?>? withInstance)
    {
        if (GetObjectNoLoad() is { } found)
        {
            withInstance?.Invoke(found);
            return found;
        }

        if (!IsValid)
            return null;

        Action<SceneReference, bool>? onSceneLoaded = null;
        if (withInstance is not null)
            onSceneLoaded = (_, _) =>
            {
                ResolveObjectNoLoad();
                withInstance(Instance);
            };
        SceneLoader.Require()?.RegisterSceneRequired(Scene, true, onSceneLoaded: onSceneLoaded);
        return null;
    }

    public AwaitTask GetAwaiter() => new(this);
}
