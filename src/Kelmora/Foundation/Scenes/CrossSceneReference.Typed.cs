namespace Kelmora.Foundation;

/// <summary>
/// A component of a scene that may not be loaded yet. Awaiting the reference, or resolving it, brings the scene
/// in; the scene then stays until the game restarts.
/// </summary>
public partial class CrossSceneReference<T>(SceneReference scene, string objectName) where T : Component
{
    private T? _instance;

    /// <summary>For what is there without a scene, such as a template.</summary>
    public CrossSceneReference(T instance) : this(default, instance.Name) => _instance = instance;

    public virtual bool IsValid => Scene.IsValid;
    public virtual SceneReference Scene => scene;
    public virtual string ObjectName => objectName;

    /// <summary>The component as last found, or null.</summary>
    public T? Instance => _instance.IsAlive() ? _instance : null;

    /// <summary>Looks the component up anew.</summary>
    public T? FindObjectNoLoad()
    {
        _instance = CrossSceneReferences.GetInstance(Scene, ObjectName) as T;
        return Instance;
    }

    public T? ResolveObjectNoLoad() => IsValid ? FindObjectNoLoad() : null;

    /// <summary>The component, if its scene is there.</summary>
    public T? GetObjectNoLoad() => Instance ?? ResolveObjectNoLoad();

    /// <summary>The component, if its scene is there; otherwise the scene starts to load.</summary>
    public T? ResolveObject() => GetObjectNoLoad() ?? ResolveObject(null);

    /// <summary>
    /// Hands over the component at once, or when its scene has loaded; then null when the scene lacks it.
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
