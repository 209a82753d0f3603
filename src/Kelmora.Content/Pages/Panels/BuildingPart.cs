/*
 * Builds the tabs of the command panel for things that stand in a base: a common building, a
 * building site, the switchboard, two kinds of store and the hero's skills. Build creates them and
 * stores each in its field of the host. Most are put together from AddTexts, for picture and
 * description, and AddPrices, for the column with level and sale. These two share the panel's
 * DynamicText: the first texts have to be set before AddPrices, and later ones are appended to the
 * list, not put in its place.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Menus;
using Kelmora.Persistence;

namespace Kelmora.Content.Pages;

/// <summary>
/// The panel of a building: what it is, what it gives, and at the right what the next level costs and what selling
/// pays.
/// </summary>
internal static class BuildingPart
{
    private const float Column = CommandPage.ButtonWidth;

    public static void Build(GUICmdPanel host)
    {
        host.BuildingPanelUI = Build(host, new UIBuildingPanel(), "Building");
        host.BuildingConstructionPanelUI = BuildSite(host);
        host.BuildingWithSubPanelUI = BuildSwitchboard(host);
        host.StorePanelUI = BuildStore(host, "Store");
        host.StorePanelUI_WithHero = BuildStore(host, "Featured store", hasFeatured: true);
        host.PlayerSkillPoints = BuildSkills(host);
    }

    /// <summary>Adds the panel with the hero's skills, which are paid with the gems of his levels.</summary>
    private static UIEntityWithStore BuildSkills(GUICmdPanel host)
    {
        // The skills get no AddPrices, as there is nothing to level up or sell here. The store
        // keeps the same column free at the right, for the name and the note.
        var panel = host.AddTab(new HeroSkills(), "Skills", CommandPage.List, out var box);
        box.AddName("Hero").AlongTop(PanelParts.TitleHeight, Style.Margin, 100);
        box.AddNote("Each level of the hero pays a gem. This is what gems buy.").At(Corner.TR, Style.Margin, PanelParts.TitleHeight + 8, Column, 120);
        panel.StorePanel = StorePart.Build(box, right: 2 * Style.Margin + Column);
        return panel;
    }

    private static T Build<T>(GUICmdPanel host, T panel, string name) where T : UIBuildingPanel
    {
        host.AddTab(panel, name, CommandPage.Single, out var box);
        AddTexts(panel, box);
        AddPrices(panel, box);
        // One panel serves many buildings, so it carries both extras, hidden and in the same
        // place. Each has the keyword of the building it belongs to.
        panel.Extras = [AddSupplies(box), AddAutoFuse(box)];
        return panel;
    }

    private static UIBuildingConstruction BuildSite(GUICmdPanel host)
    {
        var panel = host.AddTab(new UIBuildingConstruction(), "Site", CommandPage.Single, out var box);
        AddTexts(panel, box);
        panel.CostButton = box.AddCostButton("Build", out var button).At(Corner.BR, Style.Margin, Style.Margin, Column, 96);
        panel.RepairCost = button.SceneObject.AddPrice();
        button.Clicked += panel.BeginConstruction;
        // The bar and the text below lie where the cost button is, so offer and work can't be
        // shown together. SitePart receives both groups.
        panel.Progress = box.AddProgress(Style.Lamp).At(Corner.BR, Style.Margin, 48, Column, 16);
        var progress = box.AddName("{{Progress}}", Style.Large, side: Corner.C).At(Corner.BR, Style.Margin, 72, Column, 52);
        // Assigning only the new text would drop the three from AddTexts.
        panel.DynamicText = new([.. panel.DynamicText.Items, progress]);
        panel.SoundSelect = Style.FindSound("building");
        panel.SoundConstruct = Style.FindSound("hammer");
        box.Add(new SitePart { Site = panel, Offer = button.SceneObject, Work = [panel.Progress.SceneObject, progress.SceneObject] });
        return panel;
    }

    /// <summary>
    /// Adds the panel of a building that is also a store, with the building's own price and value at the right.
    /// </summary>
    private static UIEntityWithStore BuildStore(GUICmdPanel host, string name, bool hasFeatured = false)
    {
        var panel = host.AddTab(new UIEntityWithStore(), name, CommandPage.List, out var box);
        // AddPrices reads this list, so it has to be set first; with the three texts added there,
        // it holds four.
        panel.DynamicText =
            new(box.AddNote("{{Description}}\n<color=#8af>{{Stats}}</color>").At(Corner.TR, Style.Margin, PanelParts.TitleHeight + 8, Column, 128));
        AddPrices(panel, box);
        // The store ends before the column at the right: its width, the margin outside it and one
        // more as a space.
        panel.StorePanel = StorePart.Build(box, right: 2 * Style.Margin + Column, hasFeatured: hasFeatured);
        return panel;
    }

    private static UIBuildingHackCentre BuildSwitchboard(GUICmdPanel host)
    {
        var panel = host.AddTab(new UIBuildingHackCentre(), "Switchboard", CommandPage.Single, out var box);
        AddTexts(panel, box);
        AddPrices(panel, box);
        box.AddLine().At(Corner.R, 2 * Style.Margin + Column, 0, 1.5f, 248);
        // Counted from the right: the column of prices, the button for the scores, then this one.
        // Its offset therefore includes the other button's Style.TouchHeight and a gap.
        var open = box.AddButton("{{ShowCue}}", Style.Accent, out var cue)
            .At(Corner.BR, 3 * Style.Margin + Column + Style.TouchHeight + Style.Gap, Style.Margin, 204, Style.TouchHeight);
        open.Clicked += panel.ToggleSubPanel;
        panel.Tokens = AddTokens(box);
        panel.Leaderboard = Assets.Find<Leaderboard>(Buildings.Switchboard);
        box.AddIconButton("Best scores", Icons.Challenge, Style.Plain)
            .At(Corner.BR, 3 * Style.Margin + Column, Style.Margin, Style.TouchHeight, Style.TouchHeight).Clicked += () => panel.OpenLeaderboard().Forget();
        // The click doesn't wait for the leaderboard, and Forget drops the task on purpose.
        var scores = box.AddText("Last <b>{{LScore}}</b>   Best <b>{{HScore}}</b>\nWages <b>{{Bonus}}</b>", Style.Small, Style.Quiet)
            .At(Corner.TR, 3 * Style.Margin + Column, 24, 300, 70);
        // The list now holds eight texts: three from AddTexts, three from AddPrices and these two.
        panel.DynamicText = new([.. panel.DynamicText.Items, cue, scores]);
        return panel;
    }

    /// <summary>Shows how many tokens are left; a game costs one.</summary>
    private static UIMinigameTokens AddTokens(SceneObject box)
    {
        var place = box.AddRect<UIHitSurface>("Tokens").At(Corner.TR, 3 * Style.Margin + Column, 100, 300, 48).SceneObject;
        place.Add(new UIHint { Title = "Tokens", Text = "A game takes one.", Icon = Icons.Token });
        var row = place.AddRow().Fill().SceneObject;
        var token = row.AddRect("Token").Sized(48, 48).Add(new UIMinigameToken());
        // Tokens that were used up are only tinted, and white ones would still shine.
        token.Image = token.SceneObject.AddIcon(((DrawnSprite)Icons.Token).Tinted(Color.Hex(0xFFC46B))).Fill();
        // Only one token is built here; the row's component receives it as the image to work with.
        return row.Add(new UIMinigameTokens { TokenImage = token });
    }

    /// <summary>
    /// Starts the panel's list of texts, so it has to run before anything that appends to it. Name,
    /// description and stats all end at the same edge: 168 + 420 = 24 + 564 = 588.
    /// </summary>
    private static void AddTexts(UIBuildingPanel panel, SceneObject box)
    {
        panel.Icon = box.AddPicture(Style.Margin);
        panel.DynamicText = new(
            box.AddName("{{Name}}", Style.Large).At(Corner.TL, 168, 20, 420, 52),
            box.AddNote("{{Description}}").At(Corner.TL, 168, 78, 420, 84),
            box.AddName("{{Stats}}", Style.Normal).At(Corner.BL, 24, 24, 564, 96));
    }

    /// <summary>
    /// Fills the right column with the button to level up and, under it, the one to sell, and works
    /// for any UIBuildingPanel. The panel's DynamicText must already be set, because the last line
    /// reads its items and adds price, level and sale value.
    /// </summary>
    public static void AddPrices(UIBuildingPanel panel, SceneObject box)
    {
        panel.LevelUpCostButton = box.AddCostButton("Level up", out var raise).At(Corner.BR, Style.Margin, 120, Column, Style.TouchHeight);
        panel.LevelUpButton = raise;
        var price = raise.SceneObject.AddName("{{LvlCost}}", side: Corner.C).Fill(12, 30, 12);
        // The cost button colours this text, not its own caption, because the price is a text
        // added on top.
        panel.LevelUpCostButton.TextGraphic = price;
        panel.LevelUpCostButton.TextState = States.CostText;
        var level = raise.SceneObject.AddName("Level {{Level}}", Style.Small, Style.Quiet, Corner.C).Fill(12, 6, 12, 50);
        raise.Clicked += panel.LevelUp;
        panel.LevelUpSound = Style.FindSound("level");

        var sell = box.AddButton("Sell", null, out var label).At(Corner.BR, Style.Margin, Style.Margin, Column, Style.TouchHeight);
        // The button's main text becomes the amount paid, and the word itself moves to the small
        // line below it, as with the level above.
        label.Value = "<icon=Sell> {{SellCost}}";
        label.Fill(12, 30, 12);
        sell.SceneObject.AddName("Sell", Style.Small, Style.Quiet, Corner.C).Fill(12, 6, 12, 50);
        var common = (UIBuildingCommon)box.Add(new UIBuildingCommon { SellButton = sell });
        sell.Clicked += common.SellBuilding;
        panel.DynamicText = new([.. panel.DynamicText.Items, price, level, label]);
    }

    /// <summary>Adds the part with which the Big Ear calls supplies.</summary>
    private static UIBPanelRadar AddSupplies(SceneObject box)
    {
        var part = AddExtra(box, "Supply drop", Icons.Supply);
        var extra = new UIBPanelRadar { Keyword = Buildings.Ear };
        // The extra has to exist before its button, since the button calls a method of that very
        // object. Its text comes back through cue and joins the extra's own list, not the panel's.
        extra.CallButton = AddExtraButton(part, "{{Sign}}{{Cue}}", extra.DoSupplyDrop, out var cue);
        extra.DynamicText = new(cue, part.AddNote("{{Description}}").At(Corner.TL, 24, 52, 340, 84));
        part.Add(extra);
        return extra;
    }

    /// <summary>Adds the part with which the Polisher fuses turrets automatically.</summary>
    private static UIBPanelAdwatch AddAutoFuse(SceneObject box)
    {
        var part = AddExtra(box, "Auto Fuse", Icons.Fuse);
        // The 30 minutes are also spelled out in the note below, as half an hour; change both
        // together.
        var extra = new UIBPanelAdwatch { Keyword = Buildings.Polisher, Item = StoreItems.AutoFuse, DurationMinutes = 30 };
        var watch = extra.WatchButton = AddExtraButton(part, "Watch", extra.BeginAdWatch, out extra.WatchText);
        extra.GO_Deactivated = watch.SceneObject;
        var left = part.AddName("{{RTime}}", Style.Large, Style.Lamp, Corner.C).At(Corner.BL, 24, 0, 340, Style.TouchHeight);
        // The time left covers the same place as the button to watch, so the extra gets them as a
        // pair for its two states, activated and not.
        extra.GO_Activated = left.SceneObject;
        extra.DynamicText = new(left);
        part.AddNote("For half an hour, equal turrets fuse by themselves while you look on.").At(Corner.TL, 24, 52, 340, 84);
        part.Add(extra);
        return extra;
    }

    /// <summary>
    /// Both extras share this frame. It starts hidden, and its content is 340 wide with 24 at
    /// either side: 24 + 340 + 24 = 388.
    /// </summary>
    private static SceneObject AddExtra(SceneObject box, string title, Sprite icon)
    {
        var part = box.AddRect(title).At(Corner.TR, 2 * Style.Margin + Column, Style.Margin, 388, 248);
        part.Active = false;
        part.AddLine().At(Corner.L, 0, 0, 1.5f, 248);
        part.AddLine().At(Corner.R, 0, 0, 1.5f, 248);
        part.AddIcon(icon).At(Corner.TL, 24, 0, 40, 40);
        part.AddName(title).At(Corner.TL, 80, 0, 280, 40);
        return part;
    }

    private static Button AddExtraButton(SceneObject part, string label, Action act, out Text text)
    {
        var button = part.AddButton(label, null, out text).At(Corner.BL, 24, 0, 340, Style.TouchHeight);
        button.Clicked += act;
        // Refused presses run the same action, so the action itself has to handle the case where
        // it isn't available.
        button.Refused += act;
        // The text on the button says why it is disabled, so it must not fade with the button.
        button.Labels.Clear();
        return button;
    }

    /// <summary>The panel of the hero's skills, which he has without a store of his own.</summary>
    private sealed class HeroSkills : UIEntityWithStore
    {
        public override void InitialiseAndShow(Component? component)
        {
            base.InitialiseAndShow(component);
            // This comes after the base call, so the play's store is the last one set, whatever
            // component was passed. Without a running game, the store panel is initialised with
            // null.
            StorePanel?.Initialise(Game.Instance?.Play.GetStore(Play.StoreTypes.Play), StoreItems.PremiumMask);
        }
    }
}
