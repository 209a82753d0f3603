namespace Kelmora.Gui;

partial class UIItemBinding<Source, UIType>
{
    /// <summary>
    /// Starts a pass in which the caller requests each item in order. Disposing the result removes all other items.
    /// </summary>
    public DynamicFiller BeginFilling() => new(this);

    /// <summary>
    /// Puts the item of an element at an index. It is one of the later items, or is created from the template.
    /// </summary>
    public UIType RequireItemAt<T>(int index, T element, UIType? template = null) =>
        ReorderItem(index, element) ? this[index] : CreateItemAt(index, element, template ?? Prefab!);

    public UIType CreateItemAt<T>(int index, T element, UIType template)
    {
        var item = CreateItem(element, template);
        InsertItem(index, item, template);
        return item;
    }

    /// <summary>
    /// Moves the item of an element from an index or later to that index; returns false when there is none.
    /// </summary>
    public bool ReorderItem<T>(int index, T element)
    {
        for (var i = index; i < Count; i++)
        {
            if (!Shows(this[i], element))
                continue;
            if (i != index)
            {
                var item = this[i];
                if (BaseSiblingIndex != KeepSiblings)
                    item.Transform.PlaceBefore(this[index].Transform.SiblingIndex);
                RemoveAt(i);
                Insert(index, item);
            }
            return true;
        }
        return false;
    }

    private static bool Shows<T>(UIType item, T element) => item switch
    {
        IUIItem<T> own => UIItemBinding<T, UIType>.Compare(own.Item, element),
        IUIItem<Source> general when element is Source source => Compare(general.Item, source),
        _ => false,
    };

    /// <summary>A pass in which the items of a binding are requested one by one.</summary>
    public struct DynamicFiller(UIItemBinding<Source, UIType> binding) : IDisposable
    {
        public readonly UIItemBinding<Source, UIType> Binding => binding;

        /// <summary>The number of items that were requested so far.</summary>
        public int Index { get; private set; }

        public UIType RequireItem<T>(T element, UIType? template = null) => binding.RequireItemAt(Index++, element, template);

        public readonly void Dispose() => binding.Clear(Index);
    }
}
