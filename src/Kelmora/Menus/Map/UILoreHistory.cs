/*
 * Gathers the journals of the "Lore" collection into rows and opens the text of a chosen one.
 * BGUpdate and OnFrame both reach the journals through Collection, which remembers the result of
 * FindCollection. Rows call back into OpenLore when clicked.
 */
using System.Threading.Tasks;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The tab of the map with all journals. Those that were found can be read again.</summary>
public sealed class UILoreHistory : UIMapViewTab
{
    private const string CollectionId = "Lore";
    private const string Title = "Lore Message";
    private const string NoText = "TODO: Information about the world";

    public UILoreEntry? EntryTemplate;

    private readonly List<ELoreCache> _source = [];
    private UIItemBinding<ELoreCache, UILoreEntry>? _items;
    private ActivatableDisplayCollection? _loreCollectables;

    /// <summary>
    /// Searches again once the remembered collection is no longer alive, and on each access while
    /// none was found.
    /// </summary>
    private ActivatableDisplayCollection? Collection =>
        _loreCollectables.IsAlive() ? _loreCollectables : _loreCollectables = FindCollection(UIPlay.Instance?.World);

    public static ActivatableDisplayCollection? FindCollection(World? world)
    {
        foreach (var collection in world?.DisplayCollections?.Collections ?? [])
            if (collection.Id == CollectionId)
                return collection;
        return null;
    }

    /// <summary>Disables the tab until the first journal is found.</summary>
    public override void BGUpdate()
    {
        SetEnabled(Collection is { Progress: > 0 });
        base.BGUpdate();
    }

    public async ValueTask OpenLore(ELoreCache cache)
    {
        // Waits for the dialog reference to resolve, then for Begin; without a dialog nothing
        // opens.
        if (UIPlay.Instance?.DLG_LoreCache is { } reference && await reference is { } box)
            await box.Begin(cache.Lore?.Name ?? Title, cache.Lore?.Content ?? NoText);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (EntryTemplate is null)
            return;
        // The same list is refilled every frame; without a collection it stays empty, and so the
        // binding gets no journals.
        _source.Clear();
        foreach (var collection in Collection?.Collections ?? [])
            foreach (var found in collection.Activatables)
                if (found is ELoreCache cache)
                    _source.Add(cache);
        (_items ??= new(EntryTemplate)).UpdateWithSource(_source);
    }
}
