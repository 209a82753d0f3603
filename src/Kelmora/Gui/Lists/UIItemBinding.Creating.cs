/*
 * Makes items for elements that have none yet and places them in the list and among their
 * siblings. The callers use CreateItem first and InsertItem second, so OnCreate listeners run
 * before the list contains the item.
 */
using Kelmora.Foundation;

namespace Kelmora.Gui;

partial class UIItemBinding<Source, UIType>
{
    private UIType CreateItem(Source element)
    {
        // When the creator returns null, the template is tried instead.
        if (CreateInstance?.Invoke(element) is { } made)
        {
            OnCreate?.Invoke(made, true);
            return made;
        }
        return Prefab is IUIItem<Source>
            ? CreateItem(element, Prefab)
            : throw new NotImplementedException($"There is neither a creator nor a template for items of {typeof(Source).Name}.");
    }

    /// <summary>
    /// T may differ from Source, so one binding can hold items for several element types.
    /// </summary>
    private UIType CreateItem<T>(T element, UIType template)
    {
        var parent = ParentOverride ?? template.Transform.Parent;
        if (parent is null || parent.SceneObject.IsTemplate)
            throw new InvalidOperationException("Failed to find valid parent transform. Set ParentOveride");
        var item = template.Instantiate(parent, enable: false);
        item.SceneObject.Name = UIListItems.NameFor(item.SceneObject.Name, element);
        if (item is IUIItem<T> own)
            own.Initialise(element);
        else if (item is IUIItem<Source> general && element is Source source)
            general.Initialise(source);
        else
            Log.Error($"{item} does not contain item {typeof(T).Name}");
        OnCreate?.Invoke(item, true);
        return item;
    }

    private void InsertItem(int index, UIType item, UIType? template)
    {
        if (BaseSiblingIndex != KeepSiblings)
        {
            var sibling = index > 0 ? this[index - 1].Transform.SiblingIndex + 1 : BaseSiblingIndex;
            // For the first item with a base of -1, a template at sibling 4 gives 5; without a
            // living template under the same parent, 0.
            if (sibling < 0)
                sibling = template.IsAlive() && template.Transform.Parent == item.Transform.Parent ? template.Transform.SiblingIndex + 1 : 0;
            item.Transform.PlaceBefore(sibling);
        }
        Insert(index, item);
    }
}
