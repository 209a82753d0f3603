/*
 * Builds two dialogs in which the player picks or buys something. The bonus dialog has a row of
 * cards with one template and a button for both, and the offer dialog shows a single item beside a
 * picture from a preview camera. BuildCard and BuildOfferCard each return a UIStoreItem whose
 * Purchase method is tied to the card's button, and the dialogs keep these items as ItemTemplate
 * and StoreItemUI.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>Dialogs with a choice: the bonus for a held wave, and the offer of an item.</summary>
internal static class OfferPages
{
    public static readonly Page<DLG_BaseSegmentBonus> Bonus = new("DLG_BaseSegmentBonus", BuildBonus);
    public static readonly Page<DLG_StoreItem> Offer = new("DLG_StoreItem", BuildOffer);

    private const float Width = 860;
    private const float Height = 560;

    private static DLG_BaseSegmentBonus BuildBonus(SceneObject parent)
    {
        var dialog = parent.AddDialog<DLG_BaseSegmentBonus>(Bonus.Name, Width, Height);
        dialog.Sound_Show = Style.FindSound("level-up");
        var box = dialog.SceneObject;
        var level = box.AddText("Level {{Level}}. Choose one.", Style.Small, Style.Quiet, new(1, 0.5f)).AlongTop(60, 500, 36, 24);

        var cards = box.AddRow("Cards", Style.Margin).AlongTop(300, 36, 36, 100);
        cards.Alignment = new(0.5f);
        dialog.ItemTemplate = BuildCard(cards.SceneObject);
        // The card itself is a button too: a press on it calls Ask on the dialog, while its Take
        // button calls Purchase on the item.
        dialog.ItemTemplate.SceneObject.Add<Button>().Clicked += dialog.Ask;
        // The spread gives the dialog a collection of its own, apart from the shared bonuses.
        dialog.BonusItems = [.. StoreItems.Bonuses];
        dialog.BtnBoth = box.AddButton("<icon=Advert>  {{Both}}  <color=#A3B3BE>{{Wait}}</color>", Style.Plain, out var both)
            .At(Corner.B, 0, 36, 480, Style.TouchHeight, Corner.C);
        dialog.BtnBoth.Clicked += dialog.AdwatchBoth;
        dialog.DynamicText = new(box.AddDialogTitle("{{Name}} held"), level, both);
        return dialog;
    }

    private static UIStoreItem BuildCard(SceneObject row)
    {
        var card = row.AddCard("Gift").Sized(300, 300).SceneObject;
        card.Rect().Pivot = new(0.5f);
        var item = card.Add(new UIStoreItem { EnableToolTip = false });
        // The icon has no sprite yet, because that depends on the item. Down the card of 300, the
        // icon ends at 82, the name at 130 and the text at 196, and the button covers 208 to 288.
        item.Icon = card.AddIcon(null, Style.Lamp).At(Corner.TL, 18, 18, 64, 64);
        item.DynamicText = new(card.AddName("{{Name}}").At(Corner.TL, 18, 92, 264, 38), card.AddNote("{{Description}}").At(Corner.TL, 18, 132, 264, 64));
        card.AddButton("Take", Style.Accent).AlongBottom(80, 12, 12, 12).Clicked += item.Purchase;
        return item;
    }

    private static DLG_StoreItem BuildOffer(SceneObject parent)
    {
        var dialog = parent.AddDialog<DLG_StoreItem>(Offer.Name, Width, Height);
        dialog.Sound_Show = Style.FindSound("shop bell");
        var box = dialog.SceneObject;
        // The picture covers 36 to 436 of the width and the card beside it 460 to 824, so 24 lie
        // between them. Both start at 80 and are 400 high.
        var frame = box.AddPanel("Picture", Style.Deep).At(Corner.TL, 36, 80, 400, 400).SceneObject;
        dialog.PreviewIcon = frame.AddRect<RawImage>("Turret").Fill(4, 4, 4, 4);
        dialog.PreviewIcon.IsHitTarget = false;
        (dialog.PreviewCamera, dialog.PreviewPivot) = PortraitRig.MakeStage(box);
        dialog.StoreItemUI = BuildOfferCard(box);
        box.AddClose().Clicked += dialog.Hide;
        return dialog;
    }

    private static UIStoreItem BuildOfferCard(SceneObject box)
    {
        var card = box.AddRect("Card").At(Corner.TR, 36, 80, 364, 400);
        var item = card.Add(new UIStoreItem { EnableToolTip = false });
        // Down the card the name ends at 56, the text at 154, the turret at 202, the coins at 246
        // and the gems at 290. The button begins at 304, so a further line would need a taller
        // card.
        var name = card.AddName("{{Name}}", Style.Large).AlongTop(56);
        var says = card.AddNote("{{Description}}").AlongTop(92, top: 62);
        var turret = card.AddName("<icon=Turret>  {{Turret}}").AlongTop(40, top: 162);
        var coins = card.AddName("{{StdIncome}}", color: Style.Amber).AlongTop(40, top: 206);
        var gems = card.AddName("{{PremIncome}}", color: Style.Squad).AlongTop(40, top: 250);

        item.BuyButton = card.AddCostButton("Price", out var button).AlongBottom(96);
        var display =
            new UIResourceDisplay
            {
                Type = UIResourceDisplay.Types.Cost, Colours = States.Price,
                Icon = button.SceneObject.AddIcon(null).At(Corner.L, 28, 0, 40, 40)
            };
        button.SceneObject.Add(display);
        // The display sits on the button's object, and BuyButton needs its own reference to it.
        item.BuyButton.CostDisplay = display;
        item.DynamicText = new(name, says, turret, coins, gems, button.SceneObject.AddName("{{Cost}}", side: Corner.C).Fill(72, 0, 24));
        button.Clicked += item.Purchase;
        return item;
    }
}
