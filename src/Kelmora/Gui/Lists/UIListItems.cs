using Kelmora.Foundation;

namespace Kelmora.Gui;

/// <summary>
/// Updates a plain list of items from data, by a simpler rule than <see cref="UIItemBinding{Source, UIType}"/>: all
/// items before the one that shows the next element are destroyed.
/// </summary>
public static class UIListItems
{
    private const string PrefabWord = "Prefab";

    /// <summary>The template of the items, and where the items are put.</summary>
    public struct PrefabData<T, S> where T : Component
    {
        public T? Prefab;

        /// <summary>Chooses a template for each element.</summary>
        public Func<S, T?>? PrefabGet;

        public Transform? ParentOverride;

        /// <summary>The place of the first item below <see cref="ParentOverride"/>.</summary>
        public int SiblingIndexStart;

        internal readonly T? TemplateFor(S element) => PrefabGet is null ? Prefab : PrefabGet(element);
    }

    public static void RefreshList<T, S>(List<T> items, IReadOnlyList<S>? source, T template, Func<S, bool>? selector = null)
        where T : Component, IUIItem<S>
    {
        template.SceneObject.Active = false;
        RefreshList(items, source, new PrefabData<T, S> { Prefab = template }, selector);
    }

    public static void RefreshList<T, S>(List<T> items, IReadOnlyList<S>? source, in PrefabData<T, S> templates, Func<S, bool>? selector = null)
        where T : Component, IUIItem<S>
    {
        var position = 0;
        RefreshListPartial(ref position, items, source, templates, selector);
        ClearList(items, position);
    }

    /// <summary>Updates a list that shows whole numbers, beginning with a given one.</summary>
    public static void RefreshList<T>(List<T> items, int start, int count, T template, Func<int, bool>? selector = null)
        where T : Component, IUIItem<int>
    {
        template.SceneObject.Active = false;
        RefreshList(items, start, count, new PrefabData<T, int> { Prefab = template }, selector);
    }

    public static void RefreshList<T>(List<T> items, int start, int count, in PrefabData<T, int> templates, Func<int, bool>? selector = null)
        where T : Component, IUIItem<int>
    {
        if (templates.Prefab is { } template)
            template.SceneObject.Active = false;
        var position = 0;
        for (var i = start; i < start + count; i++)
            if (selector?.Invoke(i) != false)
                RequireItem(ref position, items, i, templates);
        ClearList(items, position);
    }

    /// <summary>
    /// Updates a list from a position on, for lists with several sources. Call <see cref="ClearList"/> after the last
    /// one.
    /// </summary>
    public static void RefreshListPartial<T, S>(
        ref int position, List<T> items, IReadOnlyList<S>? source, in PrefabData<T, S> templates, Func<S, bool>? selector = null)
        where T : Component, IUIItem<S>
    {
        for (var i = 0; i < source?.Count; i++)
            if (selector?.Invoke(source[i]) != false)
                RequireItem(ref position, items, source[i], templates);
    }

    public static void ClearList<T>(List<T> items, int from = 0) where T : Component
    {
        for (var i = from; i < items.Count; i++)
            if (items[i].IsAlive())
                items[i].SceneObject.Destroy();
        if (from < items.Count)
            items.RemoveRange(from, items.Count - from);
    }

    private static void RequireItem<T, S>(ref int position, List<T> items, S element, in PrefabData<T, S> templates)
        where T : Component, IUIItem<S>
    {
        while (position < items.Count && !UIItemBinding<S, T>.Compare(items[position].Item, element))
        {
            if (items[position].IsAlive())
                items[position].SceneObject.Destroy();
            items.RemoveAt(position);
        }
        if (position >= items.Count)
        {
            if (templates.TemplateFor(element) is not { } template)
            {
                Log.Error("No prefab was specified");
                return;
            }
            items.Add(Create(items, element, template, templates));
        }
        position++;
    }

    private static T Create<T, S>(List<T> items, S element, T template, in PrefabData<T, S> templates) where T : Component, IUIItem<S>
    {
        var item = template.Instantiate(template.Transform.Parent, enable: false);
        item.SceneObject.Name = NameFor(item.SceneObject.Name, element);
        if (templates.ParentOverride is { } parent)
        {
            item.Transform.SetParent(parent);
            if (items.Count == 0)
                item.Transform.SiblingIndex = templates.SiblingIndexStart;
        }
        if (items.Count > 0)
            item.Transform.PlaceBefore(items[^1].Transform.SiblingIndex + 1);
        item.Initialise(element);
        return item;
    }

    /// <summary>Moves an item to just before the sibling that has the given index now.</summary>
    internal static void PlaceBefore(this Transform item, int sibling) =>
        item.SiblingIndex = item.SiblingIndex < sibling ? sibling - 1 : sibling;

    /// <summary>Puts the name of an engine's object into that of its item, in place of "Prefab".</summary>
    internal static string NameFor<S>(string name, S element)
    {
        if (element is not EngineObject thing)
            return name;
        var at = name.IndexOf(PrefabWord, StringComparison.Ordinal);
        return at < 0 ? name : string.Concat(name.AsSpan(0, at), thing.Name, name.AsSpan(at + PrefabWord.Length));
    }
}
