using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The store for gems. It comes down over the land when the player presses the gems in the purse.</summary>
internal static class PremiumPage
{
    public static readonly Page<UIPremiumStore> Page = new("UIPremiumStore", Build);

    private const float TopLine = 280;
    private const float Height = 448;

    private static UIPremiumStore Build(SceneObject parent)
    {
        // The purse above it stays visible, and so do the next step and the calls of the bases.
        var slide = parent.AddRect(Page.Name).At(Corner.T, 0, 0, 1392, TopLine + Height);
        slide.Active = false;
        var store = slide.Add(new UIPremiumStore { Store = Play.StoreTypes.Play, Mask = StoreItems.PremiumMask });
        slide.AddSurroundings(store.NavigateBack);
        var box = slide.AddPanel("Panel", Style.Solid).Fill(top: TopLine).SceneObject;
        box.AddPanelTitle("For gems");
        box.AddClose().Clicked += store.NavigateBack;
        store.StorePanel = StorePart.Build(box, Style.GroupGap, new(264, 360));
        return store;
    }
}
