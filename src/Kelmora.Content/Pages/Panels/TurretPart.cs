/*
 * Builds the tabs for a turret's values, for a crate and for the turret store, all within one
 * GUICmdPanel. Build adds the first two to the host it is given and stores them there. The store
 * is a page of its own: BuildStore looks for the host below the hub, so the host must exist by
 * then. AddFirstColumn and AddCard fill the store, whose components get their texts, buttons and
 * templates here and do the work themselves.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>
/// The panels of turrets: the store that sells them, the values of a turret, and the crate in which one arrives.
/// </summary>
internal static class TurretPart
{
    /// <summary>The turret store, which the button "Turrets" of the base opens.</summary>
    public static readonly Page<UICommandPanel> Store = new("Turret store", BuildStore);

    /// <summary>
    /// The width of the column at the left. The note and the list both start at this width plus two
    /// gaps, one on each side of the column, so they stay in line when it changes.
    /// </summary>
    private const float FirstColumn = 264;
    private static readonly Vector2 CardSize = new(264, 332);

    public static void Build(GUICmdPanel host)
    {
        // The name of the turret stands in the title line of the host.
        var panel = host.TurretUpgradeUI = host.AddTab(new UITurretUpgrade(), "Turret", CommandPage.Single, out var box);
        // The picture starts at 76 to keep clear of the title line.
        panel.Icon = box.AddPicture(76);
        // The three lines stand 52 apart, at 84, 136 and 188, and are 44 high each.
        panel.DynamicText = new(
            box.AddText("Level <color=#EEF3F6><b>{{Level}}</b></color>", Style.Normal, Style.Quiet).At(Corner.TL, 168, 84, 600, 44),
            box.AddText("Earns <color=#DEA600><b>{{Income}}</b></color> a minute", Style.Normal, Style.Quiet).At(Corner.TL, 168, 136, 600, 44),
            box.AddText("Hits for <color=#EEF3F6><b>{{Damage}}</b></color> every {{DmgInt}} s", Style.Normal, Style.Quiet).At(Corner.TL, 168, 188, 600, 44));
        BuildCrate(host);
    }

    private static void BuildCrate(GUICmdPanel host)
    {
        var panel = new UICommandCratePanel();
        host.CratePanelUI = host.AddTab(panel, "Crate", CommandPage.Single, out var box);
        panel.Icon = box.AddPicture(Style.Margin);
        panel.Icon.Sprite = Icons.Crate;
        panel.DynamicText = new(
            box.AddName("{{Name}}", Style.Large).At(Corner.TL, 168, 20, 640, 52),
            box.AddNote("{{Description}}").At(Corner.TL, 168, 78, 640, 66));
        box.AddButton("Open", Style.Accent).At(Corner.BR, Style.Margin, Style.Margin, CommandPage.ButtonWidth, 96).Clicked += panel.OpenCrate;
    }

    private static UITurretStore BuildStore(SceneObject hub)
    {
        // Objects that are switched off count too, since the host may be hidden when the store is
        // built. The code below can't do without it.
        var host = hub.GetBelow<GUICmdPanel>(includeOff: true)!;
        var store = host.AddTab(new UITurretStore(), Store.Name, CommandPage.List, out var box);
        // The store slides in from the side of its button, which is the last one.
        store.Transform.SiblingIndex = host.RT_NamePanel!.SiblingIndex;
        store.TurretBuyer = TurretActions.Upgrade;
        store.Sound_PurchaseTurret = Style.FindSound("buy");
        store.AdwatchBuyParticles = Bursts.PartsMeet;
        box.AddPanelTitle("Turrets");
        store.WayNote = box.AddText("", Style.Small, Style.Quiet).AlongTop(PanelParts.TitleHeight, 2 * Style.GroupGap + FirstColumn, Style.TouchHeight);
        store.WayNote.Wraps = false;
        store.WayNote.SmallestSize = 16;
        AddFirstColumn(store, box);
        var list = box.AddList<ScrollRectQ, GridLayout>("List", Style.GroupGap)
            .Fill(2 * Style.GroupGap + FirstColumn, Style.GroupGap, Style.GroupGap, PanelParts.TitleHeight);
        list.Content!.SceneObject.Get<GridLayout>()!.CellSize = CardSize;
        store.ItemPrefab = AddCard(list.Content.SceneObject);
        // The title is also the object to show when the list is empty. The note is added below it
        // in the tree, so switching that one object shows or hides both.
        var empty = store.EmptyTitle = list.SceneObject.AddText("", Style.Normal, Style.Quiet, new(0.5f, 0.5f));
        store.GOEmpty = empty.SceneObject;
        store.EmptyNote = empty.SceneObject.AddName("", side: Corner.C).Fill(0, 0, 0, 110);
        return store;
    }

    /// <summary>Adds the buttons that go from base to base, and the offer to fuse turrets automatically.</summary>
    private static void AddFirstColumn(UITurretStore store, SceneObject box)
    {
        var column = box.AddPanel("Base", Style.Well).At(Corner.TL, Style.GroupGap, PanelParts.TitleHeight, FirstColumn, 340).SceneObject;
        store.BtnPrev = column.AddIconButton("Previous", Icons.Left, Style.Plain, 32).At(Corner.TL, 12, 12, 72, 88);
        store.BtnPrev.ForMany().Clicked += () => store.DeltaBase(-1);
        // PlayUI is looked up at the press, not while building. If it or its ModeSelectUI is null,
        // the refusal does nothing.
        store.BtnPrev.Refused += () => store.PlayUI?.ModeSelectUI?.RefuseDelta(-1, store.BtnPrev.Transform);
        store.BtnNext = column.AddIconButton("Next", Icons.Right, Style.Plain, 32).At(Corner.TR, 12, 12, 72, 88);
        store.BtnNext.ForMany().Clicked += () => store.DeltaBase(1);
        store.BtnNext.Refused += () => store.PlayUI?.ModeSelectUI?.RefuseDelta(1, store.BtnNext.Transform);
        column.AddText("Bases", Style.Small, Style.Quiet, new(0.5f, 0.5f)).At(Corner.T, 0, 12, 90, 88);
        store.AutoFuseItem = StoreItems.AutoFuse;
        column.AddIcon(Icons.Fuse).At(Corner.TL, 16, 128, 40, 40);
        column.AddName("Auto Fuse").At(Corner.TL, 68, 128, 180, 40);
        column.AddNote("Fuses what stays here, for half an hour.").At(Corner.TL, 16, 172, 234, 72);
        var watch = column.AddPanel("Watch", Style.Plain).AlongBottom(76, 12, 12, 12);
        var button = store.AutoFuseButton = watch.SceneObject.Add<Button>();
        button.Clicked += store.BeginAutoFuse;
        // Both outcomes of a press lead to the same method, so BeginAutoFuse is also called when
        // the button refuses.
        button.Refused += store.BeginAutoFuse;
        store.AutoFuseIcon = watch.SceneObject.AddIcon(Icons.Advert).At(Corner.C, -46, 0, 40, 40);
        // The word hangs on the icon, so it moves and disappears with it.
        store.AutoFuseIcon.SceneObject.AddName("Watch").At(Corner.L, 52, 0, 100, 40);
        store.AutoFuseText = watch.SceneObject.AddName("", side: Corner.C).Fill(Style.Gap, 0, Style.Gap, 0);
        // This text fills the same button as the icon and its word, so it starts hidden to keep
        // them readable.
        store.AutoFuseText.SceneObject.Active = false;
        column.Add(new PriceRing { Price = button });
    }

    /// <summary>
    /// Builds the template for the cards of the list. It is switched off at once, so the template
    /// itself isn't shown among the goods. The item's fields are filled before it is added to the
    /// card.
    /// </summary>
    private static UITurretStoreItem AddCard(SceneObject list)
    {
        var card = list.AddCard("Card Prefab").At(Corner.TL, 0, 0, CardSize.X, CardSize.Y).SceneObject;
        card.Active = false;
        var item = new UITurretStoreItem { Icon = card.AddIcon(null).At(Corner.TL, 18, 22, 68, 68, Corner.C), IconSet = States.Icon };
        var level = card.AddPanel("Level", Style.Well).At(Corner.TR, 12, 12, 44, 44).SceneObject.AddName("{{Level}}", Style.Normal, side: Corner.C);
        item.CostButton = card.AddCostButton("Price", out var button).AlongBottom(76, 12, 12, 12);
        // The amount is a text of the item, whose DynamicText fills in {{Cost}} with the other
        // values. That is why this takes the overload with a text and adds a display with just an
        // icon, unlike the overload that makes a display with its own amount.
        var (sign, cost) = button.SceneObject.AddPrice("{{Cost}}");
        item.CostButton.CostDisplay = button.SceneObject.Add(new UIResourceDisplay { Type = UIResourceDisplay.Types.Cost, Icon = sign });
        item.CostButton.TextGraphic = cost;
        item.CostButton.TextState = States.CostText;
        // The rate of attack starts at 60, just below the level plate, which ends at 12 + 44 = 56.
        // The last two rates use the default place, side by side above the price.
        item.DynamicText = new(
            level, cost,
            AddRate(card, "<icon=Attack> <color=#EEF3F6>{{Damage}}</color> / {{DmgInt}} s", Corner.R, 60, 150),
            card.AddName("{{Name}}").At(Corner.TL, 18, 98, 228, 38),
            card.AddNote("{{Description}}").At(Corner.TL, 18, 138, 228, 58),
            AddRate(card, "<color=#DEA600>{{Income}}</color>/min", Corner.L),
            AddRate(card, "<icon=Attack> <color=#EEF3F6>{{DPM}}</color>/min", Corner.R));
        button.ForMany().Clicked += item.Purchase;
        card.Add(item);
        card.Add(new PriceRing { Price = button });
        return item;
    }

    /// <summary>
    /// The side sets both the alignment and the corner, and anything but Corner.L goes to the
    /// right. With the defaults on a card of 264, the left rate covers 14 to 130 and the right one
    /// 134 to 250. Both end at 234, above the price button, which starts at 332 - 12 - 76 = 244.
    /// </summary>
    private static Text AddRate(SceneObject card, string text, Corner side, float top = 204, float width = 116)
    {
        var rate = card.AddName(text, Style.Small, Style.Quiet, side).At(side == Corner.L ? Corner.TL : Corner.TR, 14, top, width, 30);
        rate.IsBold = false;
        rate.SmallestSize = 16;
        return rate;
    }
}
