using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The hero's bag: what he owns to fight with. It opens by its button in the lower bar.</summary>
internal static class InventoryPart
{
    public const string Button = "Bag";

    public static void Build(GUICmdPanel host)
    {
        var panel = host.AddTab(new UIInventory { SelectedIcon = Icons.Tick }, "Bag", CommandPage.List, out var box);
        box.AddName("Bag").AlongTop(64, 24, 100);
        var row = box.AddRow("Cards", Style.GroupGap).Fill(12, 24, 12, 76).SceneObject;
        var card = row.AddCard("Card").Sized(264, -1).SceneObject;
        var item = panel.ItemTemplate = card.Add<UIStoreItem>();
        item.UseFlatIcon = true;
        item.Icon = card.AddIcon(null).At(Corner.T, 0, 36, 120, 120);
        item.OverlayIcon = card.AddIcon(null, Style.Lamp).At(Corner.TR, 14, 14, 36, 36);
        item.DynamicText = new(card.AddName("{{Name}}", side: Corner.C).At(Corner.B, 0, 40, 240, 48));
        card.Add<Button>().Clicked += item.Purchase;

        var hud = host.Transform.Parent!.SceneObject;
        hud.GetBelow<UISoldierPanel>(includeOff: true)!.Transform.Find($"Row/{Button}")!.SceneObject.Get<Button>()!.Clicked += () => Open(hud, panel);
    }

    private static void Open(SceneObject hud, UIInventory panel)
    {
        if (panel.IsActive)
            panel.CancelDialog();
        else
            hud.GetBelow<UISoldierPanel>()?.ShowTab(panel);
    }
}
