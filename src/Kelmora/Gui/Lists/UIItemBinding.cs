using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// The items on screen for a list of data, kept in step with it: an item stays as long as its element does. Give it the
/// list with <see cref="UpdateWithSource"/>, or ask for the items one by one with <see cref="BeginFilling"/>; both may be
/// done every frame.
/// </summary>
public sealed partial class UIItemBinding<Source, UIType> : List<UIType> where UIType : Component
{
    /// <summary>As <see cref="BaseSiblingIndex"/>: items stay among their siblings where they come to lie.</summary>
    public const int KeepSiblings = int.MaxValue;

    /// <summary>Makes items in place of the template.</summary>
    public Func<Source, UIType?>? CreateInstance;

    /// <summary>Reads the element of an item that doesn't tell it itself.</summary>
    public Func<UIType, Source?>? DataGetter;

    public Func<Source, bool>? ItemFilter;

    /// <summary>Told of every new item, and with false of every one about to go.</summary>
    public Action<UIType, bool>? OnCreate;

    /// <summary>Copied for each item.</summary>
    public UIType? Prefab;

    public Transform? ParentOverride;

    /// <summary>Where the first item goes among its siblings; below 0 it follows the template.</summary>
    public int BaseSiblingIndex = -1;

    public UIItemBinding()
    {
    }

    /// <summary>Over a template; one that lies in the page is hidden.</summary>
    public UIItemBinding(UIType prefab)
    {
        Prefab = prefab;
        if (!prefab.GetIsPrefab())
            prefab.SceneObject.Active = false;
    }

    public UIItemBinding(Func<Source, UIType?> creator, Func<UIType, Source?> getData) => (CreateInstance, DataGetter) = (creator, getData);

    /// <summary>
    /// Keeps, creates and removes items until they show the list. None is moved: an element that comes earlier than before replaces what
    /// lay between.
    /// </summary>
    public void UpdateWithSource(IReadOnlyList<Source> datalist, IUIItemFilter<Source>? filter = null)
    {
        var position = 0;
        for (var i = 0; i < datalist.Count; i++)
        {
            var element = datalist[i];
            if (ItemFilter?.Invoke(element) == false || filter?.FilterItem(element) == false)
                continue;
            if (position >= Count || !Compare(GetData(this[position]), element))
            {
                var found = position + 1;
                while (found < Count && !Compare(GetData(this[found]), element))
                    found++;
                if (found < Count)
                    ClearRange(position, found);
                else
                    InsertItem(position, CreateItem(element), Prefab);
            }
            position++;
        }
        Clear(position);
    }

    /// <summary>The element that an item shows.</summary>
    public Source GetData(UIType item)
    {
        if (DataGetter is not null && DataGetter(item) is { } data)
            return data;
        return item is IUIItem<Source> shown
            ? shown.Item
            : throw new NotImplementedException($"Nothing tells what {item} shows.");
    }

    /// <summary>Removes the items from an index on.</summary>
    public void Clear(int from) => ClearRange(from, Count);

    public void ClearRange(int from, int end)
    {
        if (from >= end)
            return;
        for (var i = from; i < end; i++)
            OnCreate?.Invoke(this[i], false);
        for (var i = from; i < end; i++)
            if (this[i].IsAlive())
                this[i].SceneObject.Destroy();
        RemoveRange(from, end - from);
    }

    /// <summary>The listener hears of the items that are there, too: of each one's coming first, and of its going last.</summary>
    public void RegisterOnCreate(Action<UIType, bool> callback, bool enable)
    {
        if (!enable)
            OnCreate -= callback;
        for (var i = 0; i < Count; i++)
            callback(this[i], enable);
        if (enable)
            OnCreate += callback;
    }

    internal static bool Compare(Source a, Source b) =>
        typeof(Source).IsValueType ? EqualityComparer<Source>.Default.Equals(a, b) : ReferenceEquals(a, b);
}
