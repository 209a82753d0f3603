using System.Globalization;

namespace Kelmora.Foundation;

/// <summary>
/// Loads scenes in addition to the open ones, and keeps each of them as long as it is required. Create a
/// <see cref="LoadHook"/> to require a scene.
/// </summary>
public sealed partial class SceneLoader : Singleton<SceneLoader>
{
    private readonly List<RequiredScene> _requiredScenes = [];

    /// <summary>True while the game restarts. No new loader is created then.</summary>
    public static bool MasterDisable { get => Disabled.Value; set => Disabled.Value = value; }

    private static readonly RunValue<bool> Disabled = new();

    /// <summary>
    /// Returns the loader, which is created on first use, outside all scenes. Null while loaders are disabled.
    /// </summary>
    public static SceneLoader? Require()
    {
        if (MasterDisable)
            return null;
        return Instance.IsAlive() ? Instance : Scenes.Persistent.Add("Scene Loader").Add<SceneLoader>();
    }

    /// <summary>
    /// Adds or removes one requirement. The first one loads the scene, and removing the last one unloads it, unless
    /// <paramref name="enableLoad"/> is false. The callback is called after each later load and before each unload.
    /// </summary>
    public RequiredScene RegisterSceneRequired(
        SceneReference scene, bool enable, bool enableLoad = true, Action<SceneReference, bool>? onSceneLoaded = null)
    {
        var index = GetStageRequirementIndex(scene);
        if (index < 0)
        {
            index = _requiredScenes.Count;
            _requiredScenes.Add(new RequiredScene(scene));
        }

        var record = _requiredScenes[index];
        if (onSceneLoaded is not null)
            record.OnSceneLoaded.Add(onSceneLoaded);
        if (!enable)
            Release(record, enableLoad);
        else if (++record.ReferenceCount == 1 && enableLoad)
            SetSceneLoaded(record, true);
        return record;
    }

    /// <summary>The index of the scene's record, or -1 when the scene was never required.</summary>
    public int GetStageRequirementIndex(SceneReference scene) =>
        _requiredScenes.FindIndex(record => record.Scene == scene);

    /// <summary>Forgets all requirements without unloading anything. For when all scenes have been replaced.</summary>
    public void ClearAllScenes()
    {
        foreach (var record in _requiredScenes)
            record.IsForgotten = true;
        _requiredScenes.Clear();
    }

    // Hooks that are disposed after a restart must not unload anything.
    protected override void OnDestroy() => ClearAllScenes();

    private static void Release(RequiredScene record, bool enableLoad = true)
    {
        if (record.ReferenceCount == 0)
            return;
        // The scene of a forgotten record may have been loaded again for new requirements.
        if (--record.ReferenceCount == 0 && enableLoad && !record.IsForgotten)
            SetSceneLoaded(record, false);
    }

    /// <summary>
    /// Starts to load or unload a scene. While another operation is running this does nothing, because its end
    /// checks the requirements again.
    /// </summary>
    private static void SetSceneLoaded(RequiredScene record, bool isLoaded)
    {
        if (record.IsPending || (isLoaded && record.Scene.GetScene() is { IsLoaded: true }))
            return;
        if (!isLoaded)
            NotifySceneLoadUnload(record, false);
        record.SceneLoadBeginTime = Clock.UnscaledTime;
        record.SceneLoader = isLoaded ? Scenes.Load(record.Scene.BuildIndex)
            : record.Scene.GetScene() is { } scene ? Scenes.Unload(scene)
            : null;
        if (record.SceneLoader is { } operation)
            operation.Completed += _ => NotifyLoaderComplete(record, isLoaded);
    }

    /// <summary>Checks the requirements again, because they may have changed while the operation was running.</summary>
    private static void NotifyLoaderComplete(RequiredScene record, bool isLoad)
    {
        record.SceneLoader = null;
        if (isLoad)
        {
            NotifySceneLoadUnload(record, true);
            if (record.ReferenceCount == 0)
                SetSceneLoaded(record, false);
        }
        else if (record.ReferenceCount > 0)
        {
            SetSceneLoaded(record, true);
        }
    }

    private static void NotifySceneLoadUnload(RequiredScene record, bool isLoaded)
    {
        var count = record.OnSceneLoaded.Count;
        for (var i = 0; i < count; i++)
        {
            try
            {
                record.OnSceneLoaded[i](record.Scene, isLoaded);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }

        var seconds = (Clock.UnscaledTime - record.SceneLoadBeginTime).ToString("0.00", CultureInfo.InvariantCulture);
        Log.Message($"[SCENELOADER] {record.Scene.BuildIndex}{(isLoaded ? " loaded " : " unloaded ")}{seconds}s");
    }
}
