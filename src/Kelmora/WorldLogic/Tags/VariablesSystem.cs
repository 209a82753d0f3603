namespace Kelmora.WorldLogic;

/// <summary>
/// Stores tags of things, such as "Powered", "Soldier" or the keyword of a building. Scripts and conditions find things
/// by them. After each frame, callbacks are notified of things that have started or stopped matching a filter.
/// </summary>
/// <remarks>The tags aren't saved, because all things add their tags again when the world starts.</remarks>
public sealed partial class VariablesSystem : Component
{
    private const int NotRegistered = PooledCollectionIds<Component>.None;

    private readonly PooledCollectionIds<Component> _collectionIds = new();

    public CollectionData Collections { get; } = new();

    /// <summary>Gives the component an id, under which its tags are stored.</summary>
    public int RegisterCollectionObject(Component component) => _collectionIds.Register(component);

    /// <summary>Returns the id of the component. A component without an id gets one.</summary>
    public int RequireCollectionId(Component component) =>
        GetCollectionId(component) is not NotRegistered and var id ? id : RegisterCollectionObject(component);

    /// <summary>Returns the id of the component, or -1.</summary>
    public int GetCollectionId(Component component) => _collectionIds.GetId(component);

    public Component? GetComponentById(int id) => _collectionIds.GetItem(id);

    /// <summary>Removes all tags of the component, notifies the listeners at once, and frees the id.</summary>
    public void DeregisterCollectionObject(Component component)
    {
        var id = _collectionIds.Deregister(component);
        if (id == NotRegistered)
            return;
        Collections.ClearTags(id);
        // The id has to stay valid until the listeners were notified, because they find the component by it.
        Notify();
        _collectionIds.Free(id);
    }

    public void SetTag(int id, string name, bool enable) => SetTag(id, GetVariableId(name), enable);

    public void SetTag(int id, int variableId, bool enable)
    {
        if (enable)
            Collections.SetTag(id, variableId);
        else
            Collections.ClearTag(id, variableId);
    }

    public void ClearTag(int id, string name) => SetTag(id, name, false);
    public void ClearTag(int id, int variableId) => SetTag(id, variableId, false);

    public bool HasTag(int id, string name) => HasTag(id, GetVariableId(name));
    public bool HasTag(int id, int variableId) => Collections.HasTag(id, variableId);

    public void AddTags(Component component, string[] tags)
    {
        var id = RequireCollectionId(component);
        foreach (var tag in tags)
            SetTag(id, tag, true);
    }

    public void RemoveTags(Component component, string[] tags, bool deregisterIfEmpty)
    {
        var id = GetCollectionId(component);
        if (id == NotRegistered)
            return;
        foreach (var tag in tags)
            SetTag(id, tag, false);
        if (deregisterIfEmpty && !Collections.HasTags(id))
            DeregisterCollectionObject(component);
    }

    /// <summary>
    /// Adds tags to a component, or removes them. With <paramref name="deregisterIfEmpty"/>, a component without any
    /// tags left also loses its id.
    /// </summary>
    public void RegisterTags(Component component, string[] tags, bool enable, bool deregisterIfEmpty)
    {
        if (enable)
            AddTags(component, tags);
        else
            RemoveTags(component, tags, deregisterIfEmpty);
    }

    /// <summary>Adds a tag with a value, or changes the value of the tag.</summary>
    public void SetValue(int id, string name, int value) => SetValue(id, GetVariableId(name), value);
    public void SetValue(int id, int variableId, int value) => Collections.SetValue(id, variableId, value);

    /// <summary>Returns the value of a tag, or 0 when it has none.</summary>
    public int GetValue(int id, string name) => GetValue(id, GetVariableId(name));
    public int GetValue(int id, int variableId) => Collections.GetValue(id, variableId);

    /// <summary>Removes the value of a tag. The tag itself stays.</summary>
    public void ClearValue(int id, string name) => ClearValue(id, GetVariableId(name));
    public void ClearValue(int id, int variableId) => Collections.ClearValue(id, variableId);

    /// <summary>Returns the id of a tag's name. It is a hash of the name, and is never saved.</summary>
    public static int GetVariableId(string name)
    {
        unchecked
        {
            int even = 5381, odd = 5381;
            for (var i = 0; i < name.Length && name[i] != 0; i++)
            {
                if (i % 2 == 0)
                    even = even * 33 ^ name[i];
                else
                    odd = odd * 33 ^ name[i];
            }
            return even + odd * 1566083941;
        }
    }

    protected override void OnAfterFrame() => Notify();
}
