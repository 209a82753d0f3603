using System.Globalization;

namespace Kelmora.Foundation;

/// <summary>
/// Loads further scenes beside the open ones and keeps each for as long as anybody needs it. Take a
/// <see cref="LoadHook"/> to need one.
/// </summary>
public sealed partial class SceneLoader : Singleton<SceneLoader>
{
    private readonly List<RequiredScene> _requiredScenes = [];

    /// <summary>Set while the game is torn down: nobody makes a new loader then.</summary>
    public static bool MasterDisable { get => Disabled.Value; set => Disabled.Value = value; }

    private static readonly RunValue<bool> Disabled = new();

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

    /// <summary>-1 when the scene was never required.</summary>
    public int GetStageRequirementIndex(SceneReference scene) =>
        _requiredScenes.FindIndex(record => record.Scene == scene);

    /// <summary>Forgets all requirements, after every scene has been replaced. Unloads nothing.</summary>
    public void ClearAllScenes()
    {
        foreach (var record in _requiredScenes)
            record.IsForgotten = true;
        _requiredScenes.Clear();
    }

    // Hooks from before a restart are released into nothing.
    protected override void OnDestroy() => ClearAllScenes();

    private static void Release(RequiredScene record, bool enableLoad = true)
    {
        if (record.ReferenceCount == 0)
            return;
        // A forgotten record's scene may be open again on behalf of others.
        if (--record.ReferenceCount == 0 && enableLoad && !record.IsForgotten)
            SetSceneLoaded(record, false);
    }

    /// <summary>Starts to load or unload; while an operation runs, its end settles the matter.</summary>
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

    /// <summary>Settles what changed while the operation ran.</summary>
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
