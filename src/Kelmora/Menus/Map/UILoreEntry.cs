/*
 * Shows one journal as a row: Initialise sets the texts that stay the same, while OnFrame follows
 * whether the journal was found. A click leads to UILoreHistory for a found journal, or to a
 * refusal on the HUD.
 */
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The row of one journal. A click opens its text.</summary>
public sealed class UILoreEntry : Component, IUIItem<ELoreCache>
{
    /// <summary>The texts "Name", "Content" and "State": the journal's text once it was found.</summary>
    public DynamicText DynamicText = new();

    public Image? Background;
    public UIVisualStateSet? BackgroundSet;

    public ELoreCache Item { get; private set; } = null!;

    public void Initialise(ELoreCache cache)
    {
        Item = cache;
        SceneObject.Active = true;
        DynamicText.SetDynamic("Name", cache.Lore?.Name ?? cache.Name);
        DynamicText.SetDynamic("Content", cache.Lore?.Content ?? "");
        DynamicText.Push();
    }

    public void Open()
    {
        if (Item is { IsActivated: true })
            GetAbove<UILoreHistory>()?.OpenLore(Item).Forget();
        else
            UIPlay.Instance?.ShowRefusal("It lies somewhere in the land, and waits to be read.", Transform);
    }

    protected override void OnFrame()
    {
        // Read anew every frame, so the row changes while the list is open. A found journal
        // without content shows "Discovered".
        DynamicText.SetDynamic("State", Item.IsActivated ? Item.Lore?.Content ?? "Discovered" : "Not Found");
        DynamicText.Push();
        if (Background is not null)
            BackgroundSet?.Apply(Background, Item.IsActivated ? UIVisualStateSet.ItemStates.Available : UIVisualStateSet.ItemStates.Locked);
    }
}
