namespace Kelmora.Foundation;

/// <summary>
/// Lists the components of its scene to which other scenes can refer. It sits on a root object;
/// each scene has one at most.
/// </summary>
public sealed partial class CrossSceneReferences : Component
{
    public const string DefaultName = "_CrossReferences";

    private static readonly RunValue<Dictionary<SceneReference, CrossSceneReferences>> CrossSceneCache = new(static () => []);

    [Authored]
    private Item[] _items = [];

    private SceneReference _scene;

    public IReadOnlyList<Item> Items
    {
        get => _items;
        set => _items = [.. value];
    }

    /// <summary>The index of the item with this name, or -1.</summary>
    public int GetItemIndex(string? objectName) => Array.FindIndex(_items, item => item.Id == objectName);

    /// <summary>Returns the list of a loaded scene, or null when there is none.</summary>
    public static CrossSceneReferences? RequireReferencesForScene(SceneReference scene)
    {
        if (!scene.IsValid)
            return null;
        if (CrossSceneCache.Value.TryGetValue(scene, out var table) && table.IsAlive())
            return table;

        foreach (var root in scene.GetScene()?.Roots ?? [])
        {
            if (root.Get<CrossSceneReferences>() is { } found)
                return CrossSceneCache.Value[scene] = found;
            if (root.Name == DefaultName)
                return null;
        }

        return null;
    }

    public static Component? GetInstance(SceneReference scene, string? objectName)
    {
        var table = RequireReferencesForScene(scene);
        return table?.GetItemIndex(objectName) is { } index and >= 0 ? table._items[index].Instance : null;
    }

    public static Component? GetInstance(CrossSceneReference reference) =>
        GetInstance(reference.Scene, reference.ObjectName);

    /// <summary>
    /// Removes items whose component is missing or belongs to another scene, and logs them. Call this
    /// when a scene has been built.
    /// </summary>
    public void PruneInvalid()
    {
        var kept = new List<Item>();
        foreach (var item in _items)
        {
            if (!item.Instance.IsAlive())
                Log.Error($"Item {item.Id} is not valid");
            else if (item.Instance.Transform.Root != Transform.Root && item.Instance.SceneObject.Scene != SceneObject.Scene)
                Log.Error($"Item {item.Id} was in the wrong scene");
            else
                kept.Add(item);
        }

        _items = [.. kept];
    }

    protected override void OnEnable()
    {
        _scene = SceneObject.Scene is { } scene ? new SceneReference(scene) : default;
        CrossSceneCache.Value[_scene] = this;
    }

    protected override void OnDisable() => CrossSceneCache.Value.Remove(_scene);
}
