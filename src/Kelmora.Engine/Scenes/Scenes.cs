using System.Diagnostics;
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine;

/// <summary>
/// Knows how to build each scene of the game, and keeps the open ones. A scene is built in slices over several frames,
/// and then wakes as a whole.
/// </summary>
public static class Scenes
{
    private sealed record Entry(string Guid, Func<Scene, IEnumerable<object?>> Build);

    private sealed record Loading(SceneOperation Operation, IEnumerator<object?> Steps);

    private const double LongestSlice = 200;

    private static readonly Dictionary<int, Entry> Known = [];
    private static readonly List<Scene> Open = [];
    private static readonly List<Loading> Pending = [];
    private static readonly List<SceneOperation> Unloading = [];
    private static Scene? _active;
    private static Scene? _persistent;
    private static Scene? _nowhere;

    // The timestamp at which building last paused to let the frame go on; 0 when nothing is left to build.
    private static long _leftOff;

    /// <summary>The number of times that all scenes were torn down; see <see cref="RunValue{T}"/>.</summary>
    public static int Run { get; private set; }

    /// <summary>
    /// How many milliseconds of a frame the building of scenes may take; <see cref="Priority"/> multiplies it.
    /// </summary>
    public static double SliceMilliseconds { get; set; } = 8;

    public static LoadingPriority Priority { get; set; } = LoadingPriority.BelowNormal;

    /// <summary>
    /// The open scenes in the order in which they were loaded, including those that are just waking or being unloaded.
    /// </summary>
    public static IReadOnlyList<Scene> Loaded => Open;

    /// <summary>The scene that new objects without a parent are added to.</summary>
    public static Scene Active
    {
        get
        {
            if (_nowhere is not null)
                return _nowhere;
            if (_active is not { IsAwake: true, IsLeaving: false })
                _active = Open.Find(static scene => !scene.IsLeaving) ?? Create("Untitled");
            return _active;
        }
        set => _active = value;
    }

    /// <summary>
    /// A scene for services that stay while other scenes are loaded and unloaded. It is torn down only when the game
    /// restarts its world.
    /// </summary>
    public static Scene Persistent
    {
        get
        {
            if (_nowhere is not null)
                return _nowhere;
            if (_persistent is null)
            {
                _persistent = new Scene("Persistent", -1);
                _persistent.Wake();
                _persistent.IsLoaded = true;
            }
            return _persistent;
        }
    }

    /// <summary>
    /// Sets how to build the scene of an index. At each yield, building may pause and let the frame go on.
    /// </summary>
    public static void Register(string guid, int index, Func<Scene, IEnumerable<object?>> build) => Known[index] = new(guid, build);

    /// <summary>Sets how to build the scene of an index, for one that is built in a single step.</summary>
    public static void Register(string guid, int index, Action<Scene> build)
    {
        Register(guid, index, BuildAtOnce);

        IEnumerable<object?> BuildAtOnce(Scene scene)
        {
            build(scene);
            yield break;
        }
    }

    /// <summary>Forgets how to build all scenes.</summary>
    public static void Forget() => Known.Clear();

    /// <summary>
    /// The open scene of a build index, even if it is being unloaded; null while it is still being built.
    /// </summary>
    public static Scene? Find(int index)
    {
        Scene? leaving = null;
        foreach (var scene in Open)
        {
            if (scene.Index != index)
                continue;
            if (!scene.IsLeaving)
                return scene;
            leaving = scene;
        }
        return leaving;
    }

    /// <summary>Makes and opens an empty scene.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name, -1);
        Open.Add(scene);
        scene.Wake();
        scene.IsLoaded = true;
        return scene;
    }

    /// <summary>Starts to load a scene in addition to the open ones. Returns null when the index is unknown.</summary>
    public static SceneOperation? Load(int index)
    {
        if (!Known.TryGetValue(index, out var entry))
            return null;
        var scene = new Scene(entry.Guid, index);
        var operation = new SceneOperation(scene);
        Pending.Add(new Loading(operation, entry.Build(scene).GetEnumerator()));
        return operation;
    }

    /// <summary>
    /// Starts to unload a scene, which from now on counts as not loaded. Returns null when it wasn't loaded.
    /// </summary>
    public static SceneOperation? Unload(Scene scene)
    {
        if (!scene.IsLoaded || !Open.Contains(scene))
            return null;
        scene.IsLoaded = false;
        scene.IsLeaving = true;
        var operation = new SceneOperation(scene);
        Unloading.Add(operation);
        return operation;
    }

    /// <summary>
    /// Restarts the game: tears down all scenes before the method returns, drops those still loading, resets the light
    /// and the values shared by all shaders, makes new <see cref="Assets"/>, and starts to load one scene.
    /// </summary>
    public static SceneOperation? ReplaceAll(int index)
    {
        Clear();
        ShaderGlobals.Reset();
        Atmosphere.Current = new();
        Assets.Renew();
        return Load(index);
    }

    /// <summary>Tears down the persistent scene and then all open ones, before the method returns.</summary>
    public static void Clear()
    {
        if (_nowhere is not null)
            return;
        // Objects that are created while the scenes are torn down go into this scene, where nothing wakes.
        _nowhere = new Scene("Nowhere", -1);
        _persistent?.TearDown();
        _persistent = null;
        while (Open.Count > 0)
        {
            var scene = Open[^1];
            scene.TearDown();
            Open.Remove(scene);
        }
        _nowhere.TearDown();
        _nowhere = null;
        _active = null;
        foreach (var loading in Pending)
        {
            loading.Steps.Dispose();
            loading.Operation.Scene.TearDown();
        }
        Pending.Clear();
        Unloading.Clear();
        Run++;
        RunValue.ForgetAll();
    }

    /// <summary>The first object of a name in the open scenes, depth first, or null.</summary>
    public static SceneObject? FindObject(string name)
    {
        foreach (var scene in Open)
            if (!scene.IsLeaving)
                foreach (var root in scene.AllRoots)
                    if (Find(root, name) is { } found)
                        return found;
        return null;

        static SceneObject? Find(SceneObject at, string name)
        {
            if (at.IsDestroyed)
                return null;
            if (at.Name == name)
                return at;
            foreach (var child in at.Transform)
                if (Find(child.SceneObject, name) is { } found)
                    return found;
            return null;
        }
    }

    /// <summary>
    /// Continues the building of scenes, and reports those that are complete; called early in each frame.
    /// </summary>
    internal static void Step()
    {
        while (Unloading.Count > 0)
        {
            var operation = Unloading[0];
            Unloading.RemoveAt(0);
            operation.Scene.TearDown();
            Open.Remove(operation.Scene);
            operation.Complete();
        }

        var started = Stopwatch.GetTimestamp();
        var slice = SliceMilliseconds * Priority switch
        {
            LoadingPriority.Low => 0.25,
            LoadingPriority.BelowNormal => 0.5,
            // With the usual slice of 8 ms, this is most of a frame at 30 frames per second.
            LoadingPriority.Normal => 3,
            _ => 4,
        };
        // On a machine that draws slowly, building gets as much time as drawing a frame takes, so that loading isn't
        // held up by drawing.
        if (Priority >= LoadingPriority.Normal && _leftOff != 0)
            slice = Math.Max(slice, Math.Min(Stopwatch.GetElapsedTime(_leftOff, started).TotalMilliseconds, LongestSlice));
        _leftOff = 0;
        while (Pending.Count > 0)
        {
            var loading = Pending[0];
            try
            {
                while (loading.Steps.MoveNext())
                {
                    if (Stopwatch.GetElapsedTime(started).TotalMilliseconds < slice)
                        continue;
                    _leftOff = Stopwatch.GetTimestamp();
                    return;
                }
            }
            catch (Exception error)
            {
                // What was built before the error is opened all the same, so that code that waits for the scene doesn't
                // wait forever.
                Log.Exception(error, loading.Operation.Scene.Name);
            }
            if (Pending.Remove(loading))
                Finish(loading.Operation);
        }
    }

    private static void Finish(SceneOperation operation)
    {
        var scene = operation.Scene;
        Open.Add(scene);
        scene.Wake();
        // A callback of the scene may have restarted the game, which tears the scene down.
        if (scene.IsLeaving)
            return;
        scene.IsLoaded = true;
        operation.Complete();
    }
}
