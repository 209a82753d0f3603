using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The cards of a store: what the next tier does, a notch for each one, and its price as the button.</summary>
internal static class StorePart
{
    /// <summary>The size of a card: low enough for the next row to peek in.</summary>
    private static readonly Vector2 CardSize = new(240, 292);

    /// <param name="right">The width that stays free at the right of the cards.</param>
    /// <param name="cardSize">The size of the cards, where there is room for more text.</param>
    /// <param name="hasFeatured">Whether one card stays beside the others when these are scrolled.</param>
    public static UIStorePanel Build(SceneObject box, float right, Vector2? cardSize = null, bool hasFeatured = false)
    {
        var size = cardSize ?? CardSize;
        var place = box.AddRect("Goods").Fill(Style.GroupGap, Style.GroupGap, right, PanelParts.TitleHeight);
        var list = place.AddList<ScrollRectQ, GridLayout>("Items", Style.GroupGap).Fill(hasFeatured ? size.X + Style.Margin : 0);
        var store = (UIStorePanel)place.Add(new UIStorePanel
        {
            PurchaseSound = Style.FindSound("buy"), PurchaseFailSound = Style.FindSound("refuse"),
            Sprite_Locked = Icons.Lock, Show = UIStorePanel.ShowFlags.Unowned | UIStorePanel.ShowFlags.Purchased | UIStorePanel.ShowFlags.Maxed,
        });
        list.Content!.SceneObject.Get<GridLayout>()!.CellSize = size;
        store.ItemTemplate = AddCard(list.Content.SceneObject, size);
        // The cards show everything themselves.
        store.ItemTemplate.EnableToolTip = false;
        if (hasFeatured)
            store.HeroItem = AddCard(place, size);
        else
            store.GOEmpty = list.SceneObject.AddText("Sold out", Style.Normal, Style.Quiet, new(0.5f, 0.5f)).SceneObject;
        return store;
    }

    private static UIStoreItem AddCard(SceneObject list, Vector2 size)
    {
        var ground = list.AddCard("Item").At(Corner.TL, 0, 0, size.X, size.Y);
        var card = ground.SceneObject;
        card.Active = false;
        var item = card.Add<UIStoreItem>();
        item.Icon = card.AddIcon(null).At(Corner.TL, 18, 4, 64, 64);
        item.IconSet = States.Icon;
        item.OverlayIcon = card.AddIcon(null, Style.Faint).At(Corner.TR, 18, 8, 36, 36);
        item.BuyButton = card.AddCostButton("Price", out var button).AlongBottom(76, 12, 12, 12);
        item.BuyButton.CostDisplay = button.SceneObject.AddPrice();
        button.Clicked += item.Purchase;
        card.Add(new PriceRing { Price = button });
        var says = card.AddNote("{{Description}}").At(Corner.TL, 18, 104, size.X - 28, size.Y - 220);
        says.SmallestSize = 18;
        // Each value is a gain, also a lower price, so all have one colour.
        var brings = card.AddName("<color=#FFC46B>{{Stats}}</color>").At(Corner.TL, 92, 4, size.X - 106, 64);
        item.DynamicText = new(card.AddName("{{Name}}").At(Corner.TL, 18, 68, size.X - 36, 38), says, brings);

        var row = card.AddRow("Notches", 4).At(Corner.BL, 18, 94, size.X - 36, 12).SceneObject;
        var notch = row.AddRect<Image>("Notch").Sized(24, 12);
        notch.IsHitTarget = false;
        var glow = card.AddIcon(Shapes.Glow, Style.Lamp).At(Corner.BL, 0, 0, 96, 64, Corner.C);
        glow.Enabled = false;
        row.Add(new UIStoreLevelNotches
        {
            ItemUI = item, NotchTemplate = notch, GlowImg = glow,
            Sprite_Purchased = Shapes.Line, Sprite_Available = Shapes.OpenLine, Sprite_Locked = Shapes.OpenLine,
        });
        return item;
    }
}
