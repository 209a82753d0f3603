/*
 * Builds the banner for a base under attack and the rows of the notification column. BuildAlarm
 * makes a single UIBaseAlarm, while BuildNotifications makes one row template for each kind of
 * item and hands them to a UINotificationsList. BuildRow gives each row its button, icon and name,
 * and AddNote makes room for a second line where one is needed.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>Shows the bases that need the player: a plate for the most urgent, and a row for each.</summary>
internal static class CallsPart
{
    /// <summary>
    /// Long names and notes may shrink to these sizes to stay on their plates.
    /// </summary>
    private const float SmallestName = 18, SmallestNote = 16;

    /// <summary>Builds a banner below the plate of the base.</summary>
    public static UIBaseAlarm BuildAlarm(SceneObject view)
    {
        var ground = view.AddPanel("UIBaseAlarm", Style.RedFace).At(Corner.T, 0, 120, 560, 64);
        var plate = ground.SceneObject;
        // The banner starts hidden, so it doesn't show before there is an alarm.
        plate.Active = false;
        plate.AddIcon(Icons.Alarm).At(Corner.L, 18, 0, 34, 34);
        var name = plate.AddName("Attack on {{Name}}").At(Corner.TL, 68, 4, 350, 38);
        name.SmallestSize = SmallestName;
        var alarm = new UIBaseAlarm { Sound_Alarm = Style.FindSound("alarm"), HPBacking = ground, DynamicText = new(name) };
        alarm.HealthBar = plate.AddProgress(Style.Ink).At(Corner.BL, 68, 8, 350, 8);
        alarm.VisitButton = plate.AddButton("Visit", Style.Solid).At(Corner.R, 8, 0, 120, 48);
        alarm.VisitButton.Clicked += alarm.VisitBase;
        // The whole plate is a button as well, so a press beside "Visit" leads to the same base.
        plate.Add<Button>().Clicked += alarm.VisitBase;
        return plate.Add(alarm);
    }

    /// <summary>Builds the first rows of the column at the right.</summary>
    public static void BuildNotifications(SceneObject column)
    {
        var list = new UINotificationsList
        {
            BaseUnderAttack = new(Style.RedFace, Icons.Alarm, "Attack on "),
            ItemTemplate = BuildRow<UINotificationItem>(column, "Call", Icons.Mission, out _),
        };
        list.SupplyDropTemplate = BuildRow<UINotificationItem_SupplyDrop>(column, "Supply drop", Icons.Supply, out var row);
        AddNote(list.SupplyDropTemplate, row, "Gone in {{Cue}}");
        list.MissionTemplate = BuildRow<UINotificationItem_Mission>(column, "Mission", Icons.Mission, out row);
        AddNote(list.MissionTemplate, row, "{{Cue}}");
        // The list joins the column last, when all its templates are set.
        column.Add(list);
    }

    /// <summary>Adds a second line to a row.</summary>
    private static void AddNote(UINotificationItem item, SceneObject row, string text)
    {
        var note = row.AddText(text, Style.Small, Style.Quiet).Fill(68, 6, 16, 36);
        note.Wraps = false;
        note.SmallestSize = SmallestNote;
        // Relies on the name being the first text, as BuildRow leaves it. In a row of 72 the name
        // moves up to a strip 32 high and the note gets 30 below it. DynamicText is replaced so
        // that it covers both.
        item.DynamicText = new(item.DynamicText.Items[0]!.Fill(68, 32, 16, 8), note);
    }

    /// <summary>
    /// The row is handed out as well, so that the caller can add more to it. The button covers the
    /// row, and a press anywhere on it selects the item.
    /// </summary>
    private static T BuildRow<T>(SceneObject column, string name, Sprite icon, out SceneObject row) where T : UINotificationItem, new()
    {
        var ground = column.AddPanel(name).Sized(-1, 72);
        row = ground.SceneObject;
        var button = row.Add<Button>();
        var label = row.AddName("{{Name}}", Style.Small).Fill(68, 0, 16);
        label.SmallestSize = SmallestName;
        var item = new T { BG = ground, Icon = row.AddIcon(icon).At(Corner.L, 18, 0, 34, 34), DynamicText = new(label) };
        button.Clicked += item.SelectItem;
        return row.Add(item);
    }
}
