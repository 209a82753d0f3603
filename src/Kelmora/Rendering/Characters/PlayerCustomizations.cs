using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>The look of one character: the items that he wears, and their colours.</summary>
public partial class PlayerCustomizations : Asset, ISerializable
{
    private const int HashFactor = 51;

    public PlayerCustomizations? CopiedFrom;
    public CustomizableIds? Ids;

    private readonly List<CustomizableItem?> _activeItems = [];
    private readonly List<int> _activeColors = [];
    private int _hash = 1;

    public bool IsClone;

    /// <summary>Changes whenever the look changes.</summary>
    public int Hash => _hash;

    public virtual void SetItems(IReadOnlyList<CustomizableItem?> items)
    {
        Replace(_activeItems, items);
        _hash = GetHashCode();
    }

    public virtual void SetColors(IReadOnlyList<int> colors)
    {
        Replace(_activeColors, colors);
        _hash = GetHashCode();
    }

    /// <summary>Fills a list with the items, and another one with the colours, up to its length.</summary>
    public void GetItems(List<CustomizableItem?>? items, IList<int>? colors = null)
    {
        if (items is not null)
        {
            items.Clear();
            items.AddRange(_activeItems);
        }
        for (var i = 0; colors is not null && i < Math.Min(_activeColors.Count, colors.Count); i++)
            colors[i] = _activeColors[i];
    }

    /// <summary>Dresses a model. False when the model has this look already.</summary>
    public bool ApplyItems(CustomizableModel? model)
    {
        if (!model.IsAlive() || !model.SetHash(_hash))
            return false;
        model.SetItems(_activeItems);
        model.SetColors(_activeColors);
        model.RebuildMesh();
        return true;
    }

    public void CopyFrom(PlayerCustomizations other)
    {
        CopiedFrom = other;
        Ids = other.Ids;
        IsClone = true;
        SetItems(other._activeItems);
        SetColors(other._activeColors);
    }

    public PlayerCustomizations CloneSelf()
    {
        var copy = new PlayerCustomizations { Name = Name };
        copy.CopyFrom(this);
        return copy;
    }

    /// <summary>
    /// Opens the items for changes, which are applied when the scope is disposed. Only one scope can be open at a time.
    /// </summary>
    public Scope BeginScope() => new(this);

    /// <summary>Writes or reads the look. When the data is damaged, the look stays as it is.</summary>
    public void Serialize(JBScope scope)
    {
        if (scope.IsReading)
        {
            Read(scope);
            return;
        }
        var count = 0u;
        foreach (var item in _activeItems)
            count += item is null ? 0u : 1;
        scope.SerializeVariant(ref count);
        foreach (var item in _activeItems)
            if (item is not null)
                scope.SerializeInline((byte)item.Id);
        count = (uint)_activeColors.Count;
        scope.SerializeVariant(ref count);
        foreach (var color in _activeColors)
            scope.SerializeInline((byte)color);
    }

    // The hash code comes from the items and colours, but equality compares the objects, so that lists find the right one.
    public override int GetHashCode()
    {
        var value = HashOf(_activeItems);
        foreach (var color in _activeColors)
            value = unchecked(value * HashFactor + color);
        return value;
    }

    public override bool Equals(object? other) => ReferenceEquals(this, other);

    private static int HashOf(List<CustomizableItem?> items)
    {
        var value = 0;
        foreach (var item in items)
            if (item is not null)
                value = unchecked(value * HashFactor + item.Id);
        return value;
    }

    private static void Replace<T>(List<T> list, IReadOnlyList<T> by)
    {
        if (ReferenceEquals(list, by))
            return;
        list.Clear();
        for (var i = 0; i < by.Count; i++)
            list.Add(by[i]);
    }

    private void Read(JBScope scope)
    {
        var items = new List<CustomizableItem?>();
        var colors = new List<int>();
        if (!TryReadRun(scope, id => items.Add(Ids?.GetItemById(id))) || !TryReadRun(scope, colors.Add))
        {
            Log.Error($"The look of {Name} is damaged", this);
            return;
        }
        Replace(_activeItems, items);
        Replace(_activeColors, colors);
        _hash = GetHashCode();
    }

    /// <summary>
    /// Reads a count, and then as many bytes. No memory is reserved for the count, because in damaged data it may be anything.
    /// </summary>
    private static bool TryReadRun(JBScope scope, Action<int> add)
    {
        var count = 0u;
        if (!scope.CanReadOrWrite() || !scope.SerializeVariant(ref count))
            return false;
        for (; count > 0; count--)
        {
            if (!scope.CanReadOrWrite())
                return false;
            add(scope.SerializeInline((byte)0));
        }
        return true;
    }
}
