/*
 * Builds two views of the land: the full map page with its three lists, and the small map that
 * another page can put in its corner. Both take the picture and the icon templates from BuildMap
 * and then set their own missions and further options. For the full page, Build first makes the
 * tabs, whose builders store them in the view, and then the tab buttons, which read those tabs and
 * are wired back into them. The icons and the rows for bases and journals are made once, hidden,
 * as templates.
 */
using Kelmora.Content.Look;
using Kelmora.Content.Places;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The map: the land from above, and at the bottom lists of what is in it.</summary>
internal static class MapPage
{
    public static readonly Page<UIMapView> Page = new("UIMapView", Build);

    /// <summary>
    /// The 312 are the height of the lists. The margin is added because the panel reaches the lower
    /// edge while the lists keep clear of it.
    /// </summary>
    private const float PanelHeight = 312 + Style.Margin;
    private const float TabWidth = 288;
    private const float IconSize = 44;

    /// <summary>
    /// The size of the icon of a journal that was read. It is small, because there are many, and nothing is left to do
    /// there.
    /// </summary>
    private const float JournalSize = 26;

    /// <summary>How much of the map may lie out of sight: sea in the north, woods in the south. No place with an icon is there.</summary>
    private const float North = 56, South = 104;

    /// <summary>
    /// Sets the grid cells in the tabs and the size of the text for an empty list. The insets
    /// inside the rows are measured against it, so a change here has to be carried into them.
    /// </summary>
    private static readonly Vector2 RowSize = new(604, 112);
    private static readonly Color Beyond = Color.Hex(0x14222A);

    /// <summary>
    /// Shown in two places: in the empty list, and when the tab's button refuses a press.
    /// </summary>
    private const string NoMissions = "Nobody else asks for help right now.";

    private static readonly ColourSet RowFace = new() { Name = "Row", Normal = Style.Card, Disabled = Style.Card.WithAlpha(0.55f) };
    private static readonly ColourSet VisitFace = new() { Name = "Visit", Normal = Style.Accent, Disabled = Style.Deep };

    private static UIMapView Build(SceneObject hub)
    {
        var page = hub.AddRect(Page.Name).Fill();
        page.Active = false;
        var view = page.Add(new UIMapView
        {
            Group = page.Add<CanvasGroup>(), Busy = new BusyReference { Name = "Map", Importance = Busy.Id_MapCoordinator },
        });
        view.Map = BuildPicture(page);
        view.Light = page.Add(new PageLight { Lighting = Daylight.ForMaps() });

        var ground = page.AddRect<Image>("ControlsPanel").AlongBottom(PanelHeight);
        ground.Color = Beyond;
        var panel = ground.SceneObject;
        view.ControlsPanel = panel.Rect();
        var lists = panel.AddPanel("Lists", Style.Solid).Fill(Style.Margin, Style.Margin, Style.Margin).SceneObject.AddInnerTabs();
        // The builders set BasesTab, MissionsTab and JournalsTab, which the steps below read as
        // not null, so they must run before the tab buttons are made.
        BuildBases(view, lists);
        BuildMissions(view, lists);
        BuildJournals(view, lists);
        lists.Get<GUITabManager>()!.Entry = view.BasesTab;
        view.DynamicText = new(
            AddTabButton(panel, 0, "Bases", Icons.Base, "{{BCur}}<color=#A3B3BE>/{{BTot}}</color>", view.BasesTab!, "No base is lit yet."),
            AddTabButton(panel, 1, "Missions", Icons.Mission, "{{MDone}} <icon=Tick>", view.MissionsTab!, NoMissions),
            AddTabButton(panel, 2, "Journals", Icons.Journal, "{{LCur}}<color=#A3B3BE>/{{LTot}}</color>", view.JournalsTab!,
                "None found yet. They lie about in the land."));
        // AddTabButton has just set this Button, so the hint cannot be added earlier.
        view.MissionsTab!.TabConfig.Button!.SceneObject.Add(new UIHint { Title = "Missions", Text = "So many are done.", Icon = Icons.Mission });
        // The map works with the same list as the tab, while the small map gets a list of its own.
        view.Map.Missions = view.MissionsTab!.MissionsSelector;
        // The hub must already have a UIPlay with its ModeSelectUI, as both are used here without
        // a check. The first entry stays at its default, and the second leads to the missions tab.
        hub.Get<UIPlay>()!.ModeSelectUI!.Buttons = [default, new(null, view.MissionsTab)];

        page.AddIconButton("Close", Icons.Close, iconSize: 36)
            .At(Corner.TR, Style.Margin, Style.Margin, Style.TouchHeight, Style.TouchHeight).Clicked += view.CloseMap;
        return view;
    }

    /// <summary>Adds a map of the surroundings, which can be opened in a corner.</summary>
    public static UIMiniMapMenu BuildCorner(SceneObject page)
    {
        const float size = 304, keySize = 64, range = 90;
        var corner = page.AddRect("UIMiniMapMenu").At(Corner.BR, Style.Margin, Style.GroupGap, size, size);
        corner.Add<UIWhenNeeded>();
        var frame = corner.AddPanel("Frame", Style.Solid).Fill().SceneObject;
        // The mask cuts the map off 4 inside the frame, which leaves a square of 296.
        var map = BuildMap(frame.AddRect<RectMask>("Land").Fill(4, 4, 4, 4).SceneObject, "MapLand");
        map.Range = range;
        map.Missions = map.SceneObject.Add(new UIMissionsList { Mode = UIMissionsList.Modes.AllActive });
        // The key below hangs on the corner, not on this frame, so it stays in view while the map
        // is closed and can open it.
        frame.Active = false;

        var menu = corner.Add(new UIMiniMapMenu { Map = frame });
        var key = corner.AddIconButton("Key", Icons.Map, Style.Solid, 36).At(Corner.BR, 8, 8, keySize, keySize).Reaching();
        key.Clicked += menu.ToggleOpen;
        var hint = key.SceneObject.Add(new UIHint { Title = "Small map", Text = "What is around the squad.", Icon = Icons.Map });
        // The hint would cover the open map.
        menu.OnNavigate += isOpen => hint.Enabled = !isOpen;
        menu.NotificationIcon = key.SceneObject.AddBadge();
        return menu;
    }

    private static UIMiniMap BuildPicture(SceneObject page)
    {
        var map = BuildMap(page.AddRect("UIMiniMap").Fill(), "MapVeil");
        map.MatchCameraOrientation = true;
        map.CoveredHeight = Style.TouchHeight + IconSize;
        // The insets are left, bottom, right and top. The land would start above the panel and the
        // tab buttons, but 104 of it slip behind them, and at the top 56 go past the edge. No icon
        // lies in these strips, so the rest of the land gets more room.
        map.Map = map.SceneObject.AddRect("Known land").Fill(136, PanelHeight + Style.TouchHeight - South, 136, -North).Rect();
        return map;
    }

    /// <summary>
    /// Makes what both maps share. The caller chooses the shader, and each call creates its own
    /// material, so settings on one map do not reach the other. The icon templates lie under the
    /// picture.
    /// </summary>
    private static UIMiniMap BuildMap(SceneObject place, string shader)
    {
        var image = place.AddRect<RawImage>("Picture").Fill();
        image.Color = Beyond;
        image.Material = new Material(shader);
        return place.Add(new UIMiniMap
        {
            MinimapImage = image,
            DarkBaseNote = "A base without a light. What leads to it stands under \"Bases\".",
            LandNote = "A click sends the squad under \"Explore\", not on the map.",
            SquadTemplate = AddIcon(image, "Squad", Icons.Squad, Style.Squad),
            BaseTemplate = AddIcon(image, "Base", Icons.Base, Style.Lamp),
            MissionTemplate = AddIcon(image, "Mission", Icons.Mission, Style.Squad),
            LoreTemplate = AddIcon(image, "Journal", Icons.Journal, Style.Quiet, JournalSize),
            VehicleTemplate = AddIcon(image, "Vehicle", Icons.Vehicle, Style.Quiet),
        });
    }

    /// <summary>Adds a dark disc, whose rim shows what it stands for.</summary>
    private static UIMapItem AddIcon(RawImage image, string name, Sprite sprite, Color rim, float size = IconSize)
    {
        var disc = image.SceneObject.AddRect<Image>(name).At(Corner.C, 0, 0, size, size);
        disc.Sprite = Shapes.Disc;
        disc.Color = rim;
        // The inset of 3 leaves the rim visible: at a size of 44 the ground is 38 wide, at 26 it
        // is 20. It takes no hits, so they are left to the disc.
        var ground = disc.SceneObject.AddRect<Image>("Ground").Fill(3, 3, 3, 3);
        ground.Sprite = Shapes.Disc;
        ground.Color = Style.Solid;
        ground.IsHitTarget = false;
        disc.SceneObject.Active = false;
        return disc.SceneObject.Add(new UIMapItem { Icon = disc.SceneObject.AddIcon(sprite).At(Corner.C, 0, 0, size * 0.6f, size * 0.6f) });
    }

    /// <summary>Adds the button of a tab, which stands on the upper edge of the lists.</summary>
    private static Text AddTabButton(SceneObject panel, int index, string name, Sprite icon, string count, UITab tab, string isEmpty)
    {
        // The buttons stand side by side in steps of 288 plus the gap, so index 2 starts at the
        // margin plus 576 and two gaps.
        var plate = panel.AddPanel(name, Style.Solid)
            .At(Corner.TL, Style.Margin + index * (TabWidth + Style.Gap), -Style.TouchHeight, TabWidth, Style.TouchHeight, Corner.BL);
        var button = plate.SceneObject.Add<Button>();
        plate.SceneObject.AddIcon(icon).At(Corner.L, 20, 0, 40, 40);
        plate.SceneObject.AddName(name).Fill(left: 76, right: 84);
        var open = plate.SceneObject.AddSelection().SceneObject;
        var toggle = plate.SceneObject.Add(new UIMapButton { Background = plate, Tab = tab, Selection = open, NotifyColor = Style.Plain });
        button.Clicked += toggle.ToggleButton;
        button.Clicked += Style.Leaf;
        // A refused press shows why there is nothing to open. Without a UIPlay instance nothing
        // happens.
        button.Refused += () => UIPlay.Instance?.ShowRefusal(isEmpty, plate.Transform);
        tab.TabConfig.Button = button;
        tab.TabConfig.ICO_Notification = plate.SceneObject.AddBadge().SceneObject;
        // The count is returned so that Build can put it into DynamicText. Its box starts at 180
        // and the name's ends at 204, but the count is aligned right, so a short one stays clear
        // of the name.
        return plate.SceneObject.AddName(count, Style.Small, side: Corner.R).Fill(left: 180, right: 20);
    }

    /// <summary>
    /// Adds a hidden page for the tab and returns the content of its list, where the caller puts
    /// its rows. The text for an empty list shares that content, so it is marked as ignored;
    /// otherwise the grid would give it a cell like a row.
    /// </summary>
    private static SceneObject AddTab(SceneObject lists, string name, string isEmpty, UITab tab)
    {
        var place = lists.AddRect($"TAB_{name}").Fill();
        place.Active = false;
        place.Add(tab);
        var list = place.AddList<ScrollView, GridLayout>(name, Style.GroupGap).Fill(Style.GroupGap, 0, Style.GroupGap, Style.GroupGap);
        list.Content!.SceneObject.Get<GridLayout>()!.CellSize = RowSize;
        // This text is for an empty list. The first row covers it.
        list.Content.SceneObject.AddText(isEmpty, Style.Small, Style.Faint)
            .At(Corner.TL, Style.GroupGap, 0, RowSize.X - 2 * Style.Margin, RowSize.Y).SceneObject.Add<LayoutElement>().IsIgnored = true;
        tab.TabConfig.ScrollRect = list;
        return list.Content.SceneObject;
    }

    private static void BuildBases(UIMapView view, SceneObject lists)
    {
        var rows = AddTab(lists, "Bases", "", view.BasesTab = new UIMapViewTab { ViewMode = (int)UIPlay.ViewModes.Base });
        var card = rows.AddCard("Base");
        // The button takes 168 from the right edge and the name stops at 188, which leaves 20
        // between them.
        var visit = card.SceneObject.AddButton("{{Visit}}", Style.Accent, out var label).At(Corner.R, 12, 0, 156, Style.TouchHeight);
        var name = card.SceneObject.AddName("{{Name}}").Fill(left: 92, right: 188);
        // The name of a dark base is followed by the way to light it, and takes two lines.
        name.Wraps = true;
        name.SmallestSize = Style.Small;
        // This faint icon is only visible for a dark base. Otherwise the lamp covers it.
        card.SceneObject.AddIcon(Icons.Base, Style.Lamp.WithAlpha(0.3f)).At(Corner.L, Style.Margin, 0, 48, 48);
        view.SegmentTemplate = card.SceneObject.Add(new UISegmentItem
        {
            DynamicText = new(name, label), Icon = card.SceneObject.AddIcon(Icons.Base, Style.Lamp).At(Corner.L, Style.Margin, 0, 48, 48),
            Background = card, BackgroundColours = RowFace,
            VisitButton = visit, VisitButtonColours = visit.SceneObject.Add(new ButtonColoured { BtnBG = visit.Get<Image>(), Colours = VisitFace }),
        });
        // The handlers are methods of the component, so they can be attached only after it exists.
        // The small button visits the base, and a press on the card itself selects it.
        visit.Clicked += view.SegmentTemplate.Visit;
        var press = card.SceneObject.Add<Button>();
        press.Colors = Style.Unmoved;
        press.Clicked += view.SegmentTemplate.Select;
        card.SceneObject.Active = false;
    }

    private static void BuildMissions(UIMapView view, SceneObject lists)
    {
        var rows = AddTab(lists, "Missions", NoMissions, view.MissionsTab = new UIMapMissions { ViewMode = (int)UIPlay.ViewModes.Explore });
        // The list sits on the same object as the tab and is kept in MissionsSelector, from which
        // Build passes it to the map.
        view.MissionsTab.MissionsSelector = view.MissionsTab.SceneObject.Add(new UIMissionsList
        {
            MissionItem = MissionsPart.BuildWideRow(rows), Mode = UIMissionsList.Modes.SquadSelector, ListsStory = true,
            Sound_BeginMission = Style.FindSound("mission"),
        });
    }

    private static void BuildJournals(UIMapView view, SceneObject lists)
    {
        var history = new UILoreHistory();
        var rows = AddTab(lists, "Journals", "", view.JournalsTab = history);
        var card = rows.AddCard("Journal");
        card.SceneObject.AddIcon(Icons.Journal).At(Corner.L, Style.Margin, 0, 44, 44);
        // In the row of 112 the name covers 14 to 54 and the state 64 to 94.
        var name = card.SceneObject.AddName("{{Name}}").At(Corner.TL, 88, 14, 492, 40);
        var state = card.SceneObject.AddName("{{State}}", Style.Small, Style.Quiet).At(Corner.BL, 88, 18, 492, 30);
        state.IsBold = false;
        var entry =
            history.EntryTemplate = card.SceneObject.Add(new UILoreEntry { DynamicText = new(name, state), Background = card, BackgroundSet = States.Card });
        card.SceneObject.Add<Button>().Clicked += entry.Open;
        card.SceneObject.Active = false;
    }
}
