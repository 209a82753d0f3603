/*
 * Builds the ferry office as one frame, which holds a bar of tab buttons and three boxes below it,
 * for goods, jobs and heroes. Build sets up the GUITabManager, then calls AddTab for each box with
 * its button, and fills the box through StorePart, BuildQuests or BuildHeroes. The store is the
 * page that is returned, and it holds the other two tabs. Pressing beside the frame and pressing
 * the close button both end in the manager's RevertToEntry.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.Content.Pages;

/// <summary>The page of the ferry office, with goods, odd jobs and heroes as three tabs in one frame.</summary>
internal static class FerryPage
{
    public static readonly Page<UIMPStore> Page = new("UIMPStore", Build);

    private const float Width = 1392;
    private const float Height = 760;
    private const float BarHeight = 88;

    /// <summary>
    /// The height of the row with the kit. Goods and jobs end above it, because they would cut it in two.
    /// </summary>
    private const float KitHeight = 112;

    private const float HeroWidth = 328;
    private const float FigureSize = 148;
    /// <summary>
    /// How far the heroes' background reaches beyond its box on each side: the width becomes 1392 +
    /// 2 * 1500 = 4392.
    /// </summary>
    private const float FarOutside = 1500;

    /// <summary>
    /// Used twice: as the line below the jobs, and as the message when their tab refuses to open.
    /// </summary>
    private const string LostJobs = "Odd jobs from before. Their papers went down with the old jetty.";

    private static readonly Quest[] Quests =
    [
        new("Count the gulls", Icons.Explore, 1), new("Find the ferryman's other boot", Icons.Bag, 2), new("Post a letter to the Lighthouse", Icons.Journal, 4),
        new("Return a borrowed ladder", Icons.Build, 6), new("Ask the fog what it wants", Icons.Sun, 9),
    ];

    private static UIMPStore Build(SceneObject parent)
    {
        var frame = parent.AddRect("Ferry pages").At(Corner.C, 0, -52, Width, Height);
        // The surroundings and the bar lie outside the tabs' boxes, so the manager gets them
        // separately, through ComponentEnable. Both start inactive, as the boxes do.
        var tabs = frame.Add(new GUITabManager { AutoDisable = false, BackAction = GUIManager.BackActions.Entry, OffsetOpen = default, OffsetSlide = default });
        var around = frame.AddSurroundings(tabs.RevertToEntry);
        around.Active = false;
        tabs.ComponentEnable.Add(new(around, null, DisableWhileActive: false));
        var bar = frame.AddPanel("Ferry tabs", Style.Solid).AlongTop(BarHeight).SceneObject;
        bar.Active = false;
        tabs.ComponentEnable.Add(new(bar, null, DisableWhileActive: false));

        var store = AddTab<UIMPStore>(frame, bar, Page.Name, "<icon=Sell>  Store", 0, out var goods);
        goods.AddPanelTitle(Buildings.FerryOffice);
        store.StorePanel = StorePart.Build(goods, Style.GroupGap, new(264, 360));
        store.DockRepaired = StoreItems.NewPlanks;
        store.QuestsUI = AddTab<UIQuests>(frame, bar, "UIQuests", "<icon=Mission>  Quests", 1, out var jobs);
        BuildQuests(store.QuestsUI, jobs);
        store.HeroesUI = AddTab<UIMPHeroes>(frame, bar, "UIMPHeroes", "<icon=Squad>  Heroes", 2, out var heroes, hasGround: false);
        BuildHeroes(store.HeroesUI, heroes);
        // Keep this order in step with the indices 0, 1 and 2 given to AddTab, which place the
        // buttons on the bar.
        tabs.Tabs.AddRange([store, store.QuestsUI, store.HeroesUI]);
        // AddTab has set Toggle, so these handlers can be attached only after it. Without a
        // PlayUI, a refusal shows no message.
        store.QuestsUI.Toggle!.Refused += () => store.PlayUI?.ShowMessage(Buildings.FerryOffice, LostJobs);
        store.HeroesUI.Toggle!.Refused += () => store.PlayUI?.ShowMessage(Buildings.FerryOffice, "Nobody can land here yet. New planks come first.");
        // The land is darkened, because the frame cuts through plates over it. The heroes have a dark background of
        // their own, behind their figures.
        var dim = around.AddRect<Image>("Dim").Fill();
        dim.Color = Style.Dim;
        dim.IsHitTarget = false;
        // Both pages are asked whenever either of them reports, so the land stays dark when the
        // player goes from goods to jobs, and the order of the two reports doesn't matter in the
        // end.
        foreach (var page in (UIPage[])[store, store.QuestsUI])
            page.OnActivate += _ => dim.SceneObject.Active = store.IsActive || store.QuestsUI.IsActive;
        bar.AddClose().At(Corner.TR, 0, 0, BarHeight, BarHeight).Clicked += tabs.RevertToEntry;
        return store;
    }

    /// <summary>Adds a tab below the bar, and its button on the bar.</summary>
    private static T AddTab<T>(SceneObject frame, SceneObject bar, string name, string label, int index, out SceneObject box, bool hasGround = true)
        where T : UIMPTab, new()
    {
        // With a ground, the box is 760 - 112 - 88 = 560 high, less one gap. Without one, it
        // reaches the lower edge of the frame and gains the 112 of the kit's row.
        box = frame.AddRect($"TAB_{name}").Fill(bottom: hasGround ? KitHeight : 0, top: BarHeight + Style.Gap);
        box.Active = false;
        var tab = box.Add<T>();
        // Buttons are 240 wide with one gap before each, so index 2 begins at 480 plus three gaps.
        var button = bar.AddPanel(name, Style.Plain).At(Corner.TL, Style.Gap + index * (240 + Style.Gap), Style.Gap, 240, BarHeight - 2 * Style.Gap);
        var toggle = tab.Toggle = button.SceneObject.Add<Toggle>();
        var lit = button.SceneObject.AddPanel("On", Style.Accent).Fill();
        lit.IsHitTarget = false;
        toggle.Mark = lit.SceneObject;
        toggle.Labels.Add(button.SceneObject.AddName(label, side: Corner.C));
        // Choose runs when the toggle goes off as well as on, but Style.Leaf only when it goes on.
        // A change from one tab to another therefore calls Leaf once, not twice.
        toggle.Changed += isOn =>
        {
            tab.Choose();
            if (isOn)
                Style.Leaf();
        };
        // Added before the caller fills the box, so the ground is the first child and the contents
        // come after it. The heroes do without it, because it would cover their figures.
        if (hasGround)
            box.AddPanel("Ground", Style.Solid).Fill();
        return tab;
    }

    private static void BuildQuests(UIQuests quests, SceneObject box)
    {
        quests.Quests = Quests;
        var list = box.AddList("Jobs", Style.GroupGap).Fill(Style.GroupGap, 52, Style.GroupGap, Style.GroupGap).Content!.SceneObject;
        var row = list.AddCard("Job").Sized(-1, Style.TouchHeight).SceneObject;
        var item = quests.QuestTemplate = row.Add<UIQuestItem>();
        item.Icon = row.AddIcon(null).At(Corner.L, Style.Margin, 0, 44, 44);
        // Measured from the right edge, the button ends soon after 200, the level takes 240 to
        // 380, and the name stops at 400, so a long name can't run into either.
        item.DynamicText =
            new(row.AddName("{{Name}}").Fill(92, 0, 400),
                row.AddText("Level <color=#EEF3F6><b>{{Level}}</b></color>", Style.Small, Style.Quiet, new(1, 0.5f)).At(Corner.R, 240, 0, 140, 44));
        var begin = row.AddButton("Lost at sea", Style.Deep, out var label).At(Corner.R, Style.Gap, 0, 200, 72);
        label.Color = Style.Faint;
        begin.Clicked += item.BeginQuest;
        // The whole row is a button too, so a press beside the small one has the same effect.
        row.Add<Button>().Clicked += item.BeginQuest;
        box.AddText(LostJobs, Style.Small, Style.Quiet, new(0.5f)).AlongBottom(48);
    }

    /// <summary>Shows the heroes for hire. Their figures stand behind the page, so nothing may lie before them.</summary>
    private static void BuildHeroes(UIMPHeroes heroes, SceneObject box)
    {
        heroes.HeroTokens = Assets.Find<Currency>(Money.HeroTokens);
        // Both states use the same sprite and differ only in colour.
        heroes.Token_Available = new(Icons.Token, Style.Lamp);
        heroes.Token_NotAvailable = new(Icons.Token, Style.Faint);
        heroes.HiredIcon = Icons.Squad;
        // The background covers the whole screen, but lets presses beside the page through.
        var stage = box.AddRect("Stage").Fill(-FarOutside, -FarOutside, -FarOutside, -FarOutside);
        stage.AddStage(0).Get<Image>()!.IsHitTarget = false;
        // The help is on the bar, but visible only while this tab is open.
        var help = box.AddRect<UIHitSurface>("Tokens").At(Corner.TR, BarHeight + Style.Gap, -BarHeight - Style.Gap, 280, BarHeight).SceneObject;
        help.Add<Button>().Clicked += heroes.ShowTokenHelp;
        var row = help.AddRow("Row").Fill(bottom: 22, top: 22);
        row.Alignment = new(1, 0.5f);
        heroes.TokenTemplate = row.SceneObject.AddIcon(Icons.Token).Sized(44, 44);

        var list = box.AddRow("Heroes", Style.GroupGap).Fill();
        list.Alignment = new(0.5f, 0);
        var place = list.SceneObject.AddRect("Hero").Sized(HeroWidth, -1);
        var item = heroes.ItemTemplate = place.Add<UIMPHeroItem>();
        // The plate is 168 high and begins at 56, above the note of 48. It ends at 224, so the
        // figure and its touch area can begin at 232.
        var plate = place.AddPanel("Plate", Style.Solid).AlongBottom(168, bottom: 56).SceneObject;
        item.DynamicText = new(plate.AddName("{{Name}}", side: Corner.C).AlongTop(48, 12, 12, 12));
        var hire = plate.AddButton("Hire  <icon=Token> 1", Style.Accent).AlongBottom(Style.TouchHeight, 12, 12, 12);
        hire.Clicked += item.Recruit;
        item.Ground = hire.Get<Plate>();
        item.GroundColours = States.BuildFace;
        // It has the same place and size as the hire button, so that one can stand in for the
        // other.
        item.Hired = plate.AddName("With you", Style.Normal, Style.Lamp, Corner.C).AlongBottom(Style.TouchHeight, 12, 12, 12).SceneObject;
        place.AddRect<UIHitSurface>("Touch").Fill(bottom: 232).SceneObject.Add<Button>().Clicked += item.Introduce;
        var stand = place.AddRect("Figure").At(Corner.B, 0, 232, 0, 0);
        // The rect has no size of its own: it is only the point where the figure stands. The scale
        // turns one unit of the model into 148 units of the page.
        stand.Transform.LocalScale = new(FigureSize);
        stand.Transform.LocalRotation = Turn.About(Vector3.UnitY, 180);
        item.Model = UnitFigure.Fit(stand, People.Hero(isArmed: false), Assets.Find<CustomizableItem>(Wardrobe.HeroClothes)).Model;
        item.Customizations = Assets.Find<PlayerCustomizations>(Wardrobe.HeroLook);
        // This has to follow Fit, because it passes the layer on to the children, and the figure
        // is one of them only from then on.
        stand.SetLayer(Layers.Interface, forceChildren: true);
        box.AddPanel("Note", Style.Solid).AlongBottom(48).SceneObject
            .AddText("Neighbours from this coast. They stay with you for good.", Style.Small, Style.Quiet, new(0.5f));
    }
}
