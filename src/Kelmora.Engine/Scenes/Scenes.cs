using System.Diagnostics;
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine;

/// <summary>
/// The scenes the content knows and those that are open. Loading builds a scene in slices over several
/// frames, then wakes it whole.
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

    // When building last made room for a picture.
    private static long _leftOff;

    /// <summary>Counts how often everything was torn down; see <see cref="RunValue{T}"/>.</summary>
    public static int Run { get; private set; }

    /// <summary>How long building scenes may take of one frame, at normal priority.</summary>
    public static double SliceMilliseconds { get; set; } = 8;

    public static LoadingPriority Priority { get; set; } = LoadingPriority.BelowNormal;

    /// <summary>The open scenes, in the order in which they were loaded; also those just waking or on their way out.</summary>
    public static IReadOnlyList<Scene> Loaded => Open;

    /// <summary>Where new objects without a parent go.</summary>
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

    /// <summary>Outside all scenes: carries services until the program restarts its world.</summary>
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

    /// <summary>Tells how to build a scene. Each yield is a place where the frame may go on.</summary>
    public static void Register(string guid, int index, Func<Scene, IEnumerable<object?>> build) => Known[index] = new(guid, build);

    /// <summary>Tells how to build a scene that is quickly built.</summary>
    public static void Register(string guid, int index, Action<Scene> build)
    {
        Register(guid, index, BuildAtOnce);

        IEnumerable<object?> BuildAtOnce(Scene scene)
        {
            build(scene);
            yield break;
        }
    }

    /// <summary>Forgets how to build any scene.</summary>
    public static void Forget() => Known.Clear();

    /// <summary>The open scene of a build index, loaded or on its way out; none while it is being built.</summary>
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

    /// <summary>An open, empty scene made by hand.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name, -1);
        Open.Add(scene);
        scene.Wake();
        scene.IsLoaded = true;
        return scene;
    }

    /// <summary>Starts to load a scene beside the open ones; null when there is no such scene.</summary>
    public static SceneOperation? Load(int index)
    {
        if (!Known.TryGetValue(index, out var entry))
            return null;
        var scene = new Scene(entry.Guid, index);
        var operation = new SceneOperation(scene);
        Pending.Add(new Loading(operation, entry.Build(scene).GetEnumerator()));
        return operation;
    }

    /// <summary>Starts to unload: the scene counts as not loaded from now on. Null when it is not loaded.</summary>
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
    /// Starts the game anew: tears down everything inside the call, drops what was still loading, forgets the light and
    /// all values that shaders share, makes fresh <see cref="Assets"/> and loads one scene.
    /// </summary>
    public static SceneOperation? ReplaceAll(int index)
    {
        Clear();
        ShaderGlobals.Reset();
        Atmosphere.Current = new();
        Assets.Renew();
        return Load(index);
    }

    /// <summary>Tears down the persistent root and then all open scenes inside the call.</summary>
    public static void Clear()
    {
        if (_nowhere is not null)
            return;
        // What the leaving still create goes here, where nothing wakes.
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

    /// <summary>The first open object of a name, depth first.</summary>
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

    /// <summary>Early in each frame: goes on building, and tells what has ended.</summary>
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
            // Most of a frame at 30 a second, when the slice is 8.
            LoadingPriority.Normal => 3,
            _ => 4,
        };
        // Where a picture takes long, as many pictures as ever would hold up the start.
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
                // What was built until then opens all the same: nobody waits forever for the rest.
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
        // One of its own callbacks may have started the game anew.
        if (scene.IsLeaving)
            return;
        scene.IsLoaded = true;
        operation.Complete();
    }
}
