namespace Kelmora.WorldLogic;

/// <summary>
/// Keeps tags of things, by which scripts and conditions find them: "Powered", "Soldier", a keyword of a building. Whoever
/// follows a filter is told after each frame what came to have all its tags, and what no longer has them.
/// </summary>
/// <remarks>Nothing of it is saved: everybody writes his tags anew when the world begins.</remarks>
public sealed partial class VariablesSystem : Component
{
    private const int NotRegistered = PooledCollectionIds<Component>.None;

    private readonly PooledCollectionIds<Component> _collectionIds = new();

    public CollectionData Collections { get; } = new();

    /// <summary>Gives the component a number to write tags on.</summary>
    public int RegisterCollectionObject(Component component) => _collectionIds.Register(component);

    /// <summary>Its number, a new one when it has none.</summary>
    public int RequireCollectionId(Component component) =>
        GetCollectionId(component) is not NotRegistered and var id ? id : RegisterCollectionObject(component);

    /// <summary>-1 when it has none.</summary>
    public int GetCollectionId(Component component) => _collectionIds.GetId(component);

    public Component? GetComponentById(int id) => _collectionIds.GetItem(id);

    /// <summary>Takes all tags away, tells of that at once, and frees the number.</summary>
    public void DeregisterCollectionObject(Component component)
    {
        var id = _collectionIds.Deregister(component);
        if (id == NotRegistered)
            return;
        Collections.ClearTags(id);
        // While it still has its number: afterwards nobody could tell whose tags were lost.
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

    /// <summary>Adds tags to a component or takes them away, and forgets who has none left.</summary>
    public void RegisterTags(Component component, string[] tags, bool enable, bool deregisterIfEmpty)
    {
        if (enable)
            AddTags(component, tags);
        else
            RemoveTags(component, tags, deregisterIfEmpty);
    }

    /// <summary>A tag with a number behind it.</summary>
    public void SetValue(int id, string name, int value) => SetValue(id, GetVariableId(name), value);
    public void SetValue(int id, int variableId, int value) => Collections.SetValue(id, variableId, value);

    /// <summary>0 when there is none.</summary>
    public int GetValue(int id, string name) => GetValue(id, GetVariableId(name));
    public int GetValue(int id, int variableId) => Collections.GetValue(id, variableId);

    /// <summary>The tag stays.</summary>
    public void ClearValue(int id, string name) => ClearValue(id, GetVariableId(name));
    public void ClearValue(int id, int variableId) => Collections.ClearValue(id, variableId);

    /// <summary>The number that stands for a name for as long as the game runs; it is never saved.</summary>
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
