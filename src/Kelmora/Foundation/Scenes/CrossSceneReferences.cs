namespace Kelmora.Foundation;

/// <summary>
/// Lists the components of its scene that other scenes may refer to. It sits on a root object, one per scene.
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

    /// <summary>-1 when no item has the name.</summary>
    public int GetItemIndex(string? objectName) => Array.FindIndex(_items, item => item.Id == objectName);

    /// <summary>The table of a loaded scene, or null.</summary>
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

    /// <summary>Drops, and reports, what does not belong into the table; for use when a scene has been put together.</summary>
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
