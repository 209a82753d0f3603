using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>
/// The list of missions, beside the button that opens it: a row for each with its reward, and below it the tasks.
/// </summary>
internal static class MissionsPart
{
    private const float Width = 568;
    private const float RowHeight = 88;
    private const float ButtonWidth = 112;

    /// <summary>
    /// The largest height that fits between the plate of a wave's boss and the button that opens the list.
    /// </summary>
    private const float MostHeight = 424;

    public static UIMissionsSelectorPanel Build(SceneObject page)
    {
        var panel = page.AddPanel("UIMissionsSelectorPanel", Style.Solid).At(Corner.L, 0, 0, Width, RowHeight).SceneObject;
        panel.Active = false;
        // A press between the rows leaves the list open.
        panel.Add<SelectionGround>();
        var column = panel.Add<VerticalLayout>();
        column.Padding = new(12);
        column.Spacing = new(Style.Gap);
        panel.Add<FitToContent>().Width = false;

        var list = panel.AddList().Sized(-1, RowHeight);
        panel.Add(new UIListHeight { List = list, Element = list.Get<LayoutElement>(), Limit = MostHeight });
        var rows = list.Content!.SceneObject;
        var missions = panel.Add(new UIMissionsSelectorPanel
        {
            MissionItem = BuildMission(rows), TaskItem = BuildTask(rows),
            Sound_BeginMission = Style.FindSound("mission"),
        });
        var explore = panel.AddButton("<icon=Explore>  Explore").Sized(-1, Style.TouchHeight);
        explore.Clicked += missions.BeginExplore;
        missions.RT_ExploreButton = explore.RectTransform;
        return missions;
    }

    /// <summary>Builds a row for the list on the map.</summary>
    public static UIMissionsMissionItem BuildWideRow(SceneObject rows)
    {
        var row = rows.AddCard("Mission").SceneObject;
        var item = row.Add<UIMissionsMissionItem>();
        item.Icon = row.AddIcon(Icons.Mission).At(Corner.L, Style.Margin, 0, 44, 44);
        item.Notification = row.AddBadge().At(Corner.TL, 6, 6, 26, 26, Corner.C).SceneObject.Add<UINotification>();
        // Both texts have their full size, except in the row of the last mission, which pays five gems.
        var line = row.AddRow("Line").At(Corner.BL, 88, 18, 336, 30);
        line.Expands = true;
        var state = line.SceneObject.AddName("{{State}}", Style.Small, Style.Quiet);
        var reward = line.SceneObject.AddName("{{Reward}}", Style.Small, Style.Amber, Corner.R);
        state.IsBold = false;
        state.SmallestSize = 14;
        reward.SmallestSize = 14;
        item.DynamicText = new(
            row.AddName("{{Name}}").At(Corner.TL, 88, 14, 320, 40),
            state,
            reward,
            AddActions(row, item, 156, 12));
        item.GO_Wanted = row.AddSelection().SceneObject;
        return item;
    }

    private static UIMissionsMissionItem BuildMission(SceneObject rows)
    {
        var row = rows.AddCard("Mission").Sized(-1, RowHeight).SceneObject;
        var item = row.Add<UIMissionsMissionItem>();
        item.Icon = row.AddIcon(Icons.Mission, Style.Squad).At(Corner.L, 14, 0, 40, 40);
        item.Notification = row.AddBadge().At(Corner.TL, 6, 6, 26, 26, Corner.C).SceneObject.Add<UINotification>();
        var name = row.AddName("{{Name}}").At(Corner.TL, 68, 8, 348, 38);
        var state = row.AddName("<color=#DEA600>{{Pay}}</color>{{Gap}}{{State}}", Style.Small, Style.Quiet).At(Corner.BL, 68, 10, 348, 30);
        state.IsBold = false;
        state.SmallestSize = 14;
        item.DynamicText = new(name, state, AddActions(row, item, ButtonWidth, 8));
        return item;
    }

    /// <summary>Adds the buttons of a mission. One of them is visible at a time.</summary>
    /// <returns>The text on the button that sends the squad.</returns>
    private static Text AddActions(SceneObject row, UIMissionsMissionItem item, float width, float margin)
    {
        item.GO_Collect = AddAction("Claim", Style.Amber, item.CollectReward, out _);
        item.GO_Begin = AddAction("Begin", Style.Accent, item.BeginMission, out var begin);
        item.GO_Visit = AddAction("Visit", Style.Plain, item.VisitRunningMission, out _);
        row.Add(new UIHint { Item = item });
        begin.Value = "{{Begin}}";
        return begin;

        SceneObject AddAction(string label, Color face, Action action, out Text text)
        {
            var button = row.AddButton(label, face, out text).At(Corner.R, margin, 0, width, RowHeight - 16).Reaching(8);
            button.Clicked += action;
            button.SceneObject.Active = false;
            return button.SceneObject;
        }
    }

    private static UIMissionsTaskItem BuildTask(SceneObject rows)
    {
        var row = rows.AddRect("Task").Sized(-1, 36);
        var pulse = row.AddRect<Image>("Pulse").Fill();
        pulse.Color = Style.Lamp.WithAlpha(0);
        pulse.IsHitTarget = false;
        var box = row.AddRect<Image>("Box").At(Corner.L, 22, 0, 26, 26);
        box.Sprite = Shapes.Rounded;
        box.Color = Style.Well;
        box.IsHitTarget = false;
        // The toggle only shows a state. It can't be pressed.
        var toggle = box.SceneObject.Add<Toggle>();
        toggle.Mark = box.SceneObject.AddIcon(Icons.Tick, Style.Lamp).Fill(2, 2, 2, 2).SceneObject;
        var name = row.AddName("{{Name}}", Style.Small, Style.Quiet).Fill(left: 68, right: 12);
        name.IsBold = false;
        var item =
            row.Add(new UIMissionsTaskItem { Sound_Complete = Style.FindSound("task"), DynamicText = new(name), IsComplete = toggle, CompletePulse = pulse });
        row.AddRect<UIHitSurface>("Touch").Fill().SceneObject.Add(new UIHint { Item = item });
        return item;
    }
}
