/*
 * Builds the "Base" tab of the command panel: a grid of six value cards at the left, and a column
 * at the right whose inner tabs offer the wave, show the work in progress or sell an upgrade
 * without a wave. Build lays out the frame and calls one method for each part, which stores its
 * controls in the shared UIBaseSegmentStatus. The texts with placeholders are gathered in one list
 * on the way. Build hands that list to the panel at the end, so a part has to add its texts before
 * then.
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
/// The panel of the beacon: six values of the base with what the next level adds, and the wave that has to be held for
/// it.
/// </summary>
internal static class BaseStatusPart
{
    private const float Side = 448;
    private const float RowWidth = 416;
    private const float RowHeight = 80;

    /// <summary>
    /// Value and Change are the names of placeholders, without their braces. The row of the watts
    /// leaves both empty, and AddRow then gives it a resource display instead. The cards appear in
    /// this order, two to a line.
    /// </summary>
    private static readonly (Sprite Icon, string Label, string Value, string Change, string Meaning)[] Rows =
    [
        (Icons.Coin, "Coins / min", "MBase", "MBaseD", "What the base pays by itself, besides its buildings."),
        (Icons.Turret, "Turret damage", "TDmg", "TDmgD", "What the beacon adds to each shot here."),
        (Icons.Watt, "Shared watts", "", "", "In use, and in all. Buildings need them, and every lit base shares them."),
        (Icons.Beacon, "Beacon", "CoreHP", "CoreHPD", "What the beacon can take before it goes down."),
        (Icons.Building, "Building slots", "PBase", "PBaseD", "Places for buildings that are open."),
        (Icons.Base, "Fences", "WallHP", "WallHPD", "What a fence can take before it falls."),
    ];

    public static void Build(GUICmdPanel host)
    {
        var panel = host.BaseSegmentUI = host.AddTab(new UIBaseSegmentStatus(), "Base", CommandPage.List, out var box);
        var texts = new List<Text>
        {
            box.AddName("{{Name}}", Style.Large).At(Corner.TL, 132, 16, 600, 52),
            box.AddText("Level <color=#EEF3F6><b>{{Level}}</b></color>", Style.Small, Style.Quiet).At(Corner.TL, 132, 68, 600, 32),
        };
        var picture = box.AddWell("Picture").At(Corner.TL, Style.Margin, 20, 88, 88).SceneObject;
        panel.Icon = picture.AddIcon(null, Style.Lamp).At(Corner.C, 0, 0, 60, 60);
        picture.Add(new UIHint { Title = "Beacon", Text = "Its light keeps the base going.", Icon = Icons.Beacon });
        // The remainder picks the column and the whole quotient the line. For i = 3 they are 1 and
        // 1, so "Beacon" stands in the right column, at a top of 132 + 80 + Style.GroupGap.
        for (var i = 0; i < Rows.Length; i++)
            AddRow(box, Rows[i], Style.Margin + i % 2 * (RowWidth + Style.GroupGap), 132 + i / 2 * (RowHeight + Style.GroupGap), texts);

        box.AddLine().At(Corner.R, Side + 24, 0, 1.5f, 368);
        var side = box.AddRect("Power").Fill();
        // Both anchors lie on the right edge, so the column stays 448 wide at any width of the
        // panel and takes its full height. The line drawn before it stands 24 further left.
        side.Rect().SetAnchors(new(1, 0), Vector2.One);
        side.Rect().SetOffsets(new(-Side, 0), default);
        var tabs = side.AddInnerTabs();
        AddWave(panel, tabs, texts);
        AddWork(panel, tabs, texts);
        AddUpgrade(panel, tabs);
        UnlitPart.Build(panel, side, tabs);
        // The host doesn't show its own button to close on this panel.
        box.AddClose().Clicked += host.CloseCommandPanel;
        // The list is copied here, so a text added to it later would not reach the panel.
        panel.DynamicText = new([.. texts]);
    }

    private static void AddRow(SceneObject box, (Sprite Icon, string Label, string Value, string Change, string Meaning) row, float left, float top,
        List<Text> texts)
    {
        var card = box.AddCard(row.Label).At(Corner.TL, left, top, RowWidth, RowHeight).SceneObject;
        card.Add(new UIHint { Title = row.Label, Text = row.Meaning, Icon = row.Icon });
        card.AddIcon(row.Icon, Style.Quiet).At(Corner.L, 18, 0, 32, 32);
        card.AddText(row.Label, Style.Small, Style.Quiet).Fill(left: 64, right: 190);
        // Doubled braces stand for single ones in an interpolated string, so "MBase" becomes
        // "{{MBase}}". The value ends at 416 - 100 = 316 and the change starts at 416 - 92 = 324,
        // so the two never overlap.
        if (row.Value.Length > 0)
            texts.Add(card.AddName($"{{{{{row.Value}}}}}", side: Corner.R).Fill(left: 200, right: 100));
        else
            // These are the same numbers as on the plate of the base.
            card.Add(new UIResourceDisplay
            {
                Currency = Assets.Find<Currency>(Money.Watts),
                DynamicText = new(card.AddName("{{Amount}}", side: Corner.R).Fill(left: 200, right: 100),
                    card.AddText("/ {{Capacity}}", Style.Small, Style.Quiet).Fill(left: RowWidth - 92, right: 8)),
            });
        if (row.Change.Length > 0)
            texts.Add(card.AddName($"{{{{{row.Change}}}}}", Style.Small, Style.Lamp).Fill(left: RowWidth - 92, right: 8));
    }

    private static void AddWave(UIBaseSegmentStatus panel, SceneObject tabs, List<Text> texts)
    {
        var tab = AddTab(tabs, "Wave", "Power Up", "{{BattleNote}}", out var box);
        // Child 1 is the note, because AddTab adds the title first and the note second. A new
        // child before the note in AddTab would make this pick the wrong object, here and in
        // AddWork and AddUpgrade.
        texts.Add((Text)box.Transform[1].SceneObject.Get<Text>()!);
        var coming = box.AddRect<UIHitSurface>("Coming").At(Corner.TR, 76, 24, 230, 40).SceneObject;
        texts.Add(coming.AddText("Wave <color=#EEF3F6><b>{{CWave}}</b></color>: <color=#EEF3F6><b>{{Coming}}</b></color> sleepers", Style.Small, Style.Quiet,
            new(1, 0.5f)));
        coming.Add(new UIHint { Title = "Sleepers", Text = "So many come up the road when the beacon powers up.", Icon = Icons.Beacon });
        panel.UpgradePanel = tab;
        panel.BtnBeginBattle = box.AddButton("<icon=Beacon> {{BattleCue}}", Style.Accent, out var begin).At(Corner.BL, 0, Style.Margin, 328, 128);
        panel.BtnBeginBattle.Clicked += panel.BeginBattleWave;
        // A refused press has a handler of its own, so the button still answers when the wave
        // can't begin.
        panel.BtnBeginBattle.Refused += panel.RefuseBattleWave;
        texts.Add(begin);
        box.AddIconButton("About", Icons.Info, Style.Plain, 36).At(Corner.BR, Style.Margin, Style.Margin, 88, 128).Clicked += panel.ShowBattleInformation;
    }

    private static void AddWork(UIBaseSegmentStatus panel, SceneObject tabs, List<Text> texts)
    {
        panel.UpgradingPanel = AddTab(tabs, "Busy", "Power Up", "{{WorkNote}}", out var box);
        texts.Add((Text)box.Transform[1].SceneObject.Get<Text>()!);
        // The bar and the time share a middle line: 60 + 16 / 2 = 68 and 48 + 40 / 2 = 68.
        panel.UpgradeSlider = box.AddProgress(Style.Lamp).At(Corner.BL, 0, 60, 300, 16);
        texts.Add(box.AddName("{{UTimer}}", side: Corner.R).At(Corner.BR, Style.Margin, 48, 110, 40));
    }

    private static void AddUpgrade(UIBaseSegmentStatus panel, SceneObject tabs)
    {
        panel.MaxedPanel = AddTab(tabs, "Maxed", "Upgrade", "No wave is needed here. The next level takes time, and some small change.", out var box);
        var button = box.AddButton("Upgrade", Style.Accent, out var label).At(Corner.BL, 0, Style.Margin, Side - Style.Margin, 128);
        button.Clicked += panel.UpgradeBase;
        // The price added next takes the place of the caption, and the two would otherwise be
        // drawn over each other.
        label.Value = "";
        panel.Cost = button.SceneObject.AddPrice();
        box.Add(new LastLevelPart { Status = panel, Offer = button.SceneObject, Note = (Text)box.Transform[1].SceneObject.Get<Text>()! });
    }

    /// <summary>
    /// The tab starts hidden, as they all lie in the same place. The title has to stay the first
    /// child and the note the second, since callers fetch the note by its index.
    /// </summary>
    private static UITab AddTab(SceneObject tabs, string name, string title, string note, out SceneObject box)
    {
        box = tabs.AddRect(name).Fill();
        box.Active = false;
        box.AddName(title).At(Corner.TL, 0, 24, 280, 40);
        box.AddNote(note).At(Corner.TL, 0, 76, Side - Style.Margin, 160);
        return box.Add<UITab>();
    }
}
