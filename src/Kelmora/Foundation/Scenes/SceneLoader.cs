using System.Globalization;

namespace Kelmora.Foundation;

/// <summary>
/// Loads further scenes beside the open ones and keeps each for as long as anybody needs it. Take a
/// <see cref="LoadHook"/> to need one.
/// </summary>
public sealed partial class SceneLoader : Singleton<SceneLoader>
{
    private readonly List<RequiredScene> requiredScenes = [];

    /// <summary>Set while the game is torn down: nobody makes a new loader then.</summary>
    public static bool MasterDisable { get; set; }

    /// <summary>The loader, made on first use outside all scenes; null while it is disabled.</summary>
    public static SceneLoader? Require()
    {
        if (MasterDisable)
            return null;
        return Instance.IsAlive() ? Instance : Scenes.Persistent.Add("Scene Loader").Add<SceneLoader>();
    }

    /// <summary>
    /// Counts one requirement more or less. The first loads the scene and the last unloads it, unless
    /// <paramref name="enableLoad"/> is off. The callback hears of every load and unload from now on.
    /// </summary>
    public RequiredScene RegisterSceneRequired(
        SceneReference scene, bool enable, bool enableLoad = true, Action<SceneReference, bool>? onSceneLoaded = null)
    {
        var index = GetStageRequirementIndex(scene);
        if (index < 0)
        {
            index = requiredScenes.Count;
            requiredScenes.Add(new RequiredScene(scene));
        }

        var record = requiredScenes[index];
        if (onSceneLoaded is not null)
            record.OnSceneLoaded.Add(onSceneLoaded);
        if (!enable)
            Release(record, enableLoad);
        else if (++record.ReferenceCount == 1 && enableLoad)
            Load(record);
        return record;
    }

    /// <summary>-1 when the scene was never required.</summary>
    public int GetStageRequirementIndex(SceneReference scene) =>
        requiredScenes.FindIndex(record => record.Scene == scene);

    /// <summary>Forgets all requirements, after every scene has been replaced. Unloads nothing.</summary>
    public void ClearAllScenes()
    {
        foreach (var record in requiredScenes)
            record.IsForgotten = true;
        requiredScenes.Clear();
    }

    // Hooks from before a restart are released into nothing.
    protected override void OnDestroy() => ClearAllScenes();

    private static void Release(RequiredScene record, bool enableLoad = true)
    {
        if (record.ReferenceCount == 0)
            return;
        // A forgotten record's scene may be open again on behalf of others.
        if (--record.ReferenceCount == 0 && enableLoad && !record.IsForgotten)
            Unload(record);
    }

    private static void Load(RequiredScene record)
    {
        if (record.IsPending || record.Scene.GetScene() is { IsLoaded: true })
            return;
        record.SceneLoadBeginTime = Clock.UnscaledTime;
        Follow(record, Scenes.Load(record.Scene.BuildIndex), isLoad: true);
    }

    private static void Unload(RequiredScene record)
    {
        if (record.IsPending)
            return;
        NotifySceneLoadUnload(record, false);
        record.SceneLoadBeginTime = Clock.UnscaledTime;
        Follow(record, record.Scene.GetScene() is { } scene ? Scenes.Unload(scene) : null, isLoad: false);
    }

    private static void Follow(RequiredScene record, SceneOperation? operation, bool isLoad)
    {
        record.SceneLoader = operation;
        if (operation is not null)
            operation.Completed += _ => NotifyLoaderComplete(record, isLoad);
    }

    /// <summary>Settles what changed while the operation ran.</summary>
    private static void NotifyLoaderComplete(RequiredScene record, bool isLoad)
    {
        record.SceneLoader = null;
        if (isLoad)
        {
            NotifySceneLoadUnload(record, true);
            if (record.ReferenceCount == 0)
                Unload(record);
        }
        else if (record.ReferenceCount > 0)
        {
            Load(record);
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
