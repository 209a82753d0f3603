/*
 * Builds the interface that stays over every view and connects it to the UIPlay on the hub. Build
 * creates the view first, then the purses, menu, clock, alarm, notices and mode bar, storing those
 * that UIPlay needs in its fields as it goes. BuildStatus comes last and returns the UIStatusBar,
 * which holds the hero's panel and the two build buttons. The hub must already carry its UIPlay,
 * and the command page relies on this view being there before it is built.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Menus;
using Kelmora.Store;

namespace Kelmora.Content.Pages;

/// <summary>
/// The parts of every view: the hero at the left, the purse at the right, and the bar with the ways at the bottom.
/// </summary>
internal static class CommonPage
{
    public static readonly Page<UIStatusBar> Page = new("CommonView", Build);

    /// <summary>
    /// The height shared by the purses, the menu button and the clock, which all hang one margin
    /// below the top edge and so form a row. The hero's plate is taller and has a height of its
    /// own.
    /// </summary>
    private const float TopHeight = 64;

    private static UIStatusBar Build(SceneObject hub)
    {
        // The command page looks up "CommonView/Ways" and "CommonView/UIModeSelect/Bar" below the
        // hub and throws if either is missing, so these names and the order of building have to be
        // kept.
        var view = hub.AddRect(Page.Name).Fill();
        var play = hub.Get<UIPlay>()!;
        play.CommonView = view;
        // Measured from the right edge, the gems cover 168 to 328 and the coins begin at 336,
        // which leaves a gap of 8. A wider gem purse has to push the coins further left.
        play.ResourceDisplays =
        [
            BuildPurse(view, Money.Coins, out var income).At(Corner.TR, 336, Style.Margin, 304, TopHeight),
            BuildPurse(view, Money.Gems, out _).At(Corner.TR, 168, Style.Margin, 160, TopHeight),
        ];
        // The income is filled by UIPlay and not by the purse's own display, which is why
        // BuildPurse hands its text out. The one of the gems is hidden and is dropped.
        play.DynamicText = new(income);
        var menu = view.AddIconButton("Menu", Icons.Menu, iconSize: 36).At(Corner.TR, Style.Margin, Style.Margin, TopHeight, TopHeight).Reaching();
        menu.Clicked += menu.SceneObject.Add(new UITogglePage { TargetUI = MainMenuPage.Page.Opener, HideContainerPage = false }).ShowTargetUI;
        play.TimerUI = BuildTimer(view);
        hub.Add(new UIMissionsCompleteListener { DefaultIcon = Icons.Mission, BattleIcon = Icons.Wave });
        play.BaseSegmentAlarm = CallsPart.BuildAlarm(view);
        ViewSelectPart.Build(view);
        BuildNotices(view);
        NextStepPart.Build(view);
        DayClockPart.Build(view);
        play.ModeSelectUI = ModeBarPart.Build(view, play);
        return BuildStatus(view);
    }

    /// <summary>
    /// The currency's name serves both as the name of the plate and as the key of the asset. Both
    /// purses get the same parts; the income note is made for each, but is active only for coins.
    /// </summary>
    private static UIResourceDisplay BuildPurse(SceneObject view, string currency, out Text note)
    {
        var plate = view.AddPanel(currency);
        var box = plate.SceneObject;
        var display = new UIResourceDisplay { Currency = Assets.Find<Currency>(currency), Icon = box.AddIcon(null).At(Corner.L, 16, 0, 32, 32) };
        var isCoins = currency == Money.Coins;
        // Coins keep 130 free at the right for the income, so their amount has 304 - 62 - 130 =
        // 112 units. Gems have no visible income, so their amount is aligned right and has 160 -
        // 62 - 18 = 80.
        display.DynamicText =
            new(box.AddName("<color=#EEF3F6>{{Amount}}</color>", side: isCoins ? Corner.L : Corner.R).Fill(left: 62, right: isCoins ? 130 : 18));
        note = box.AddName("{{Income}}/min", Style.Small, Style.Amber, Corner.R).Fill(left: 160, right: 16);
        note.IsBold = false;
        note.SceneObject.Active = isCoins;
        box.Add(display);
        var button = box.Add<Button>();
        button.Clicked += display.ShowInformation;
        button.Reaching();
        return display;
    }

    /// <summary>Adds the clock, which is visible only while something has to be done in time.</summary>
    private static UITimer BuildTimer(SceneObject view)
    {
        // The plate starts inactive, and UIPlay gets the timer through TimerUI.
        var plate = view.AddPanel("Timer").At(Corner.TL, 440, Style.Margin, 168, TopHeight);
        plate.SceneObject.Active = false;
        plate.SceneObject.Add(new UIHint { Title = "Time left", Text = "The squad has so long for its mission.", Icon = Icons.Mission });
        return plate.SceneObject.Add(new UITimer { DynamicText = new(plate.SceneObject.AddName("{{Timer}}", Style.Large, side: Corner.C).Fill()) });
    }

    /// <summary>Adds a column with the calls for the player's help, and with what he collects.</summary>
    private static void BuildNotices(SceneObject view)
    {
        // The calls are added before the found things, so they come first in the column.
        var column = view.AddColumn("Notices").At(Corner.TR, Style.Margin, 112, 344, 312).SceneObject;
        CallsPart.BuildNotifications(column);
        var row = column.AddPanel("Found").Sized(-1, 56).SceneObject;
        // The row grows away from the edge of the screen.
        row.Rect().WithPivot(new(1, 0.5f));
        // This single row is built as the pattern for the list: UIActivatables receives it below
        // as ItemPrefab. The icon has no sprite yet, and the name and both counts are
        // placeholders.
        var item = row.Add<UIActivatableItem>();
        item.Icon = row.AddIcon(null).At(Corner.L, 18, 0, 32, 32);
        var name = row.AddName("{{Name}}", Style.Small).Fill(68, 0, 110);
        name.IsBold = false;
        item.DynamicText =
            new(name, row.AddName("{{CVal}}", side: Corner.R).Fill(150, 0, 70),
                row.AddText("/ {{TVal}}", Style.Small, Style.Quiet, new(1, 0.5f)).Fill(200, 0, 16));
        row.Add<Button>().Clicked += item.Open;
        row.Add(new UIHint { Item = item });
        column.Add(new UIActivatables { ItemPrefab = item });
    }

    /// <summary>
    /// Builds the hero's plate and the build buttons. The UIStatusBar is added to the view and not
    /// to the plate, since it also controls the buttons, which lie outside the plate.
    /// </summary>
    private static UIStatusBar BuildStatus(SceneObject view)
    {
        var plate = view.AddPanel("Status").At(Corner.TL, Style.Margin, Style.Margin, 400, 88);
        var box = plate.SceneObject;
        var panel = box.Add<UIHPPanel>();
        // A fully transparent red sheet over the whole plate. It is added first, so the picture,
        // texts and bars lie above it, and it takes no hits, so that presses still reach the
        // plate's button.
        panel.Danger = box.AddPanel("Danger", Style.RedFace.WithAlpha(0)).Fill();
        panel.Danger.IsHitTarget = false;
        var picture = box.AddPanel("Picture", Style.Deep).At(Corner.L, 12, 0, 64, 64).SceneObject;
        panel.Icon = picture.AddIcon(Icons.Squad, Style.Squad).At(Corner.C, 0, 0, 44, 44);
        // The negative offsets let the badge stick out of the picture's corner by 4 units.
        var badge = picture.AddPanel("Level", Style.Solid).At(Corner.BR, -4, -4, 28, 28).SceneObject;
        panel.LevelContainer = badge;
        var level = badge.AddName("{{Level}}", Style.Small, side: Corner.C);
        var name = box.AddName("{{Name}}").At(Corner.TL, 92, 8, 180, 38);
        var points = box.AddText("<color=#EEF3F6>{{HP}}</color> / {{HPMax}}", Style.Small, Style.Quiet, new(1, 0.5f)).At(Corner.TR, 16, 8, 130, 38);
        panel.DynamicText = new(level, name, points);
        panel.HPSlider = box.AddProgress(Style.Squad, "Points").At(Corner.TL, 92, 52, 292, 12);

        // The health bar ends at 52 + 12 = 64, so this thinner one starts 6 units below it.
        var experience = box.AddProgress(Style.Amber, "Experience").At(Corner.TL, 92, 70, 292, 5);
        var gained = experience.SceneObject.AddRect<Image>("Gained").Fill();
        gained.Sprite = Shapes.Line;
        gained.Color = Style.Lamp;
        gained.IsHitTarget = false;
        // Both anchors start at the left edge over the full height, so the strip has no width
        // until its right anchor is moved.
        gained.RectTransform.SetAnchors(Vector2.Zero, new(0, 1));
        panel.Experience = experience.SceneObject;
        experience.SceneObject.Add(new UIXPBar
        {
            XPSlider = experience, Indicator = gained, LevelNote = "A gem. \"Hero\" spends gems.", Sound_Level = Style.FindSound("level"),
        });

        var status = view.Add(new UIStatusBar
        {
            HPPanel = panel, BuildStructuresPanel = BuildPart.Structures.Reference, BuildTurretsPanel = BuildPart.Turrets.Reference,
        });
        box.Add<Button>().Clicked += panel.TogglePlayerMenu;
        var ways = view.AddRect("Ways").Fill();
        status.BuildStructuresButton = BuildWay("Build", Icons.Build, 136, status.OpenBuildStructures);
        // The button "Turrets" is for the slots of the base, and stands in the row in the middle. This one is for free
        // ground.
        status.BuildTurretsButton = BuildWay("Outside", Icons.Turret, Style.Margin, status.OpenBuildTurrets);
        return status;

        // Both buttons start inactive and are kept in the status bar's fields, through which they
        // can be shown. The function uses the ways layer from the method around it, so it may be
        // called only after that has been created.
        Button BuildWay(string label, Sprite icon, float right, Action open)
        {
            var button = ways.AddTallButton(label, icon).At(Corner.BR, right, 124, 104, 104);
            button.SceneObject.Active = false;
            button.Clicked += open;
            return button;
        }
    }
}
