/*
 * Builds the bar at the bottom of a page with two rows that lie over each other: a button for each
 * building place and one for the turret store, and three actions for a turret. Add makes the
 * common shape of a button, and AddBuilding, AddTurrets and AddAction finish it with an icon, a
 * text and a click handler. The building row shares one UILayoutCapture, which collects the
 * rectangles that differ between the normal and the collapsed layout. It has to hold them all
 * before Build records the two layouts.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Content.Places;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>The buttons of a base: its buildings and the turret store; or, for a turret that is carried, what can be done with it.</summary>
internal static class BaseBarPart
{
    private const int Places = BuildingSlots.Places;
    private const float Gap = 8;

    private static readonly Vector2 Size = new(144, 104);
    private static readonly Vector2 SmallSize = new(104, 88);

    public static UIBarButtons Build(SceneObject page)
    {
        // Each button takes its width and a gap, and the last gap is taken off again: three
        // buttons would need 3 * (144 + 8) - 8 = 448. The 1 added to Places is for the turret
        // store.
        var bar = page.AddRect("UIBarButtons").At(Corner.B, 0, Style.GroupGap, (Places + 1) * (Size.X + Gap) - Gap, Size.Y);
        var buttons =
            new UIBarButtons
            {
                SelectedColorOverride = Style.AccentEdge.WithAlpha(0.4f), BaseButtons = AddRow(bar, "Buildings"),
                TurretButtons = AddRow(bar, "Turret actions")
            };
        var captures = new UILayoutCapture();
        for (var i = 1; i <= Places; i++)
            AddBuilding(buttons.BaseButtons, i, captures);
        AddTurrets(buttons.BaseButtons, captures);
        AddAction(buttons.TurretButtons, "Delete", Icons.Bin, TurretActions.Delete);
        AddAction(buttons.TurretButtons, "Info", Icons.Info, TurretActions.Info);
        AddAction(buttons.TurretButtons, "Upgrade {{UCost}}", Icons.Upgrade, TurretActions.Upgrade);

        // The order counts: "Normal" is recorded while the rectangles still have their sizes from
        // Add, and "Collapsed" once the loop has changed them. Apply then brings back the normal
        // layout, which the loop has overwritten.
        captures.Add("Normal");
        // Items holds boxes and icons mixed, and only the boxes carry a UISegFeatureButton. An
        // icon keeps its 40 x 40 but moves from 14 to 24 below the top, which centres it in the
        // smaller box: 24 + 40 + 24 = 88.
        foreach (var part in captures.Items)
            if (part.Transform!.SceneObject.Get<UISegFeatureButton>() is not null)
                part.Transform.SceneObject.At(Corner.TL, 0, 0, SmallSize.X, SmallSize.Y, Corner.C);
            else
                part.Transform.SceneObject.At(Corner.T, 0, 24, 40, 40, Corner.C);
        captures.Add("Collapsed");
        captures.Apply("Normal", 1);
        buttons.Layout = captures;
        bar.Add(captures);
        bar.Add(buttons);
        return buttons;
    }

    private static SceneObject AddRow(SceneObject bar, string name)
    {
        var row = bar.AddRow(name, Gap).Fill();
        row.FillsAcross = false;
        row.Alignment = new(0.5f, 1);
        return row.SceneObject;
    }

    private static T Add<T>(SceneObject row, string name, Vector2 size, UILayoutCapture? captures, out SceneObject box, out Image icon, out Button press)
        where T : UISegFeatureButton, new()
    {
        box = row.AddRect(name).At(Corner.TL, 0, 0, size.X, size.Y, Corner.C);
        // The background is an object of its own, because the row would use the size of a picture on the button itself.
        var plate = box.AddPanel("Face").Fill();
        plate.EdgeColor = Color.Clear;
        var edge = box.AddSelection();
        edge.Sprite = Shapes.Hairline;
        icon = box.AddIcon(null).At(Corner.T, 0, 14, 40, 40, Corner.C);
        // The name fades when the button becomes smaller, and is never cut.
        var label = box.AddName("{{Name}}", Style.Small, side: Corner.C).At(Corner.B, 0, 8, size.X - 12, size.Y - 68);
        label.IsBold = false;
        label.SmallestSize = 16;
        press = box.Add<Button>();
        press.Target = plate;
        // The turret actions pass null, so they take no part in the collapsed layout.
        captures?.Items.AddRange([new(box.Rect()), new(icon.RectTransform)]);
        return (T)box.Add(new T
        {
            DynamicText = new(label), NameSet = States.BarText, Background = plate, BackgroundSet = States.BarFace, Edge = edge,
            EdgeSet = States.BarEdge
        });
    }

    private static void AddBuilding(SceneObject row, int place, UILayoutCapture captures)
    {
        var button = Add<UISegBuildingButton>(row, $"Place {place}", Size, captures, out var box, out var icon, out var press);
        button.Keyword = BuildingSlots.KeywordOf(place);
        button.Icon = icon;
        button.IconOverrideSet = States.BarSign;
        button.ProgressSprite = Icons.Spinner;
        button.GO_Locked = box.AddIcon(Icons.Lock, Style.Faint).At(Corner.TR, 8, 8, 20, 20).SceneObject;
        press.Clicked += button.SelectButton;
    }

    private static void AddTurrets(SceneObject row, UILayoutCapture captures)
    {
        var button = Add<UISegTurretsButton>(row, "Turrets", Size, captures, out _, out var icon, out var press);
        icon.Sprite = Icons.Turret;
        // The store is given as a scene and a name, not as an object, so it need not exist yet
        // when the bar is built.
        button.TurretsMenuRef = TurretPart.Store.Reference;
        press.Clicked += button.OpenMenu;
    }

    /// <summary>
    /// The label names the object and also replaces the {{Name}} that Add put into the text. Three
    /// actions, each 240 wide, take 3 * 240 + 2 * 8 = 736 with their gaps.
    /// </summary>
    private static void AddAction(SceneObject row, string label, Sprite sign, TurretAction action)
    {
        var button = Add<UISegTurretsButton>(row, label, new(240, Size.Y), null, out _, out var icon, out var press);
        icon.Sprite = sign;
        button.DynamicText.Items[0]!.Value = label;
        // Without this set, the name doesn't fade while the page below the bar makes room.
        button.Action = action;
        button.NameSet = null;
        press.Clicked += button.SelectButton;
    }
}
