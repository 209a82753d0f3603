using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The panel with the hero's weapons and other equipment. Its button is in the lower bar.</summary>
internal static class InventoryPart
{
    public const string Button = "Bag";

    /// <summary>The size of a card: seven fit in a row, and two rows are all that is usually in it.</summary>
    private static readonly Vector2 CardSize = new(184, 152);

    public static void Build(GUICmdPanel host)
    {
        var panel = host.AddTab(new UIInventory { SelectedIcon = Icons.Tick }, "Bag", CommandPage.List, out var box);
        box.AddName("Bag").AlongTop(64, 24, 100);
        var list = box.AddList<ScrollRectQ, GridLayout>("Cards", Style.GroupGap).Fill(Style.GroupGap, Style.GroupGap, Style.GroupGap, PanelParts.TitleHeight);
        list.Content!.SceneObject.Get<GridLayout>()!.CellSize = CardSize;
        var card = list.Content.SceneObject.AddCard("Card").SceneObject;
        var item = panel.ItemTemplate = card.Add<UIStoreItem>();
        item.UseFlatIcon = true;
        item.Icon = card.AddIcon(null).At(Corner.T, 0, 20, 76, 76);
        item.OverlayIcon = card.AddIcon(null, Style.Lamp).At(Corner.TR, 12, 12, 32, 32);
        var name = card.AddName("{{Name}}", Style.Small, side: Corner.C).At(Corner.B, 0, 12, CardSize.X - 12, 36);
        name.SmallestSize = 18;
        item.DynamicText = new(name);
        card.Add<Button>().Clicked += item.Purchase;
        // The panel lies over its own button, which closes it as well.
        var covered = list.SceneObject.AddRect<UICoveredButton>("Covered button").Fill();
        covered.SceneObject.Add<Button>().Clicked += panel.CancelDialog;

        var hud = host.GetAbove<UIPlay>()!.SceneObject;
        var button = hud.GetBelow<UISoldierPanel>(includeOff: true)!.Transform.Find($"Row/{Button}")!.SceneObject.Get<Button>()!;
        button.Clicked += () => Open(hud, panel);
        button.Clicked += covered.Cover;
    }

    private static void Open(SceneObject hud, UIInventory panel)
    {
        if (panel.IsActive)
            panel.CancelDialog();
        else
            hud.GetBelow<UISoldierPanel>()?.ShowTab(panel);
    }
}
