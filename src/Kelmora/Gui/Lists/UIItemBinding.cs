using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// The items on screen for a list of data. An item stays as long as its element does. Update them from the whole list
/// with <see cref="UpdateWithSource"/>, or request the items one by one with <see cref="BeginFilling"/>; both may be
/// done every frame.
/// </summary>
public sealed partial class UIItemBinding<Source, UIType> : List<UIType> where UIType : Component
{
    /// <summary>
    /// A value of <see cref="BaseSiblingIndex"/> that leaves new items where they are among their siblings.
    /// </summary>
    public const int KeepSiblings = int.MaxValue;

    /// <summary>Creates an item for an element, instead of copying the template.</summary>
    public Func<Source, UIType?>? CreateInstance;

    /// <summary>Gets the element that an item shows, for items without <see cref="IUIItem{ItemT}"/>.</summary>
    public Func<UIType, Source?>? DataGetter;

    public Func<Source, bool>? ItemFilter;

    /// <summary>Called with true for each new item, and with false for each item before it is removed.</summary>
    public Action<UIType, bool>? OnCreate;

    /// <summary>The template that is copied for each item.</summary>
    public UIType? Prefab;

    public Transform? ParentOverride;

    /// <summary>The place of the first item among its siblings. Below 0, it follows the template.</summary>
    public int BaseSiblingIndex = -1;

    public UIItemBinding()
    {
    }

    /// <summary>Creates items from a template. A template that is a part of the page is hidden.</summary>
    public UIItemBinding(UIType prefab)
    {
        Prefab = prefab;
        if (!prefab.GetIsPrefab())
            prefab.SceneObject.Active = false;
    }

    public UIItemBinding(Func<Source, UIType?> creator, Func<UIType, Source?> getData)
    {
        CreateInstance = creator;
        DataGetter = getData;
    }

    /// <summary>
    /// Keeps, creates and removes items until they show the list. Items are not moved: when an element comes earlier
    /// than before, the items between are removed.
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
            : throw new NotImplementedException($"There is no way to get the element that {item} shows.");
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

    /// <summary>
    /// Adds or removes a listener to <see cref="OnCreate"/>, and calls it for the present items as if they came or went
    /// now.
    /// </summary>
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
