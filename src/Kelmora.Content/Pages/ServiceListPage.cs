/*
 * Builds a dialog with a title, a note and a list whose rows follow one inactive pattern. Build
 * makes the frame, then gives the component that pattern, the text for an empty list and the texts
 * with placeholders. BuildRow makes the pattern and connects its button to the row's own item, so
 * the list itself needs no handler for it.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>Lists scores, achievements or copies of saves, a line each.</summary>
internal static class ServiceListPage
{
    public static readonly Page<UIServiceList> Page = new("UIServiceList", Build);

    private const float RowHeight = 64;

    private static UIServiceList Build(SceneObject parent)
    {
        var dialog = parent.AddDialog<UIServiceList>(Page.Name, 1000, 760);
        var box = dialog.SceneObject;
        var title = box.AddDialogTitle("{{Title}}");
        var note = box.AddNote("{{Note}}").AlongTop(32, 36, 36, 88);
        box.AddClose().Clicked += dialog.Hide;
        var list = box.AddList().Fill(36, 36, 36, 144).Content!.SceneObject;
        // This has the same margins as the list, so the words stand in the middle of the area that
        // rows would otherwise take.
        dialog.GOEmpty = box.AddText("Nothing yet", Style.Normal, Style.Quiet, new(0.5f, 0.5f)).Fill(36, 36, 36, 144).SceneObject;
        dialog.ItemTemplate = BuildRow(list);
        dialog.DynamicText = new(title, note);
        return dialog;
    }

    private static UIServiceListItem BuildRow(SceneObject list)
    {
        var row = list.AddWell("Row").Sized(-1, RowHeight).SceneObject;
        // The row is only a pattern. If it were active, a line with raw placeholders would show in
        // the list.
        row.Active = false;
        var item = row.Add<UIServiceListItem>();
        row.Add(new UIHint { Item = item });
        var line = row.AddRow("Line", Style.Margin).Fill(Style.Margin).SceneObject;
        var name = line.AddName("{{Name}}").Stretched();
        var value = line.AddName("{{Value}}", side: Corner.R).Sized(200, -1);
        // The button can be hidden. This object then keeps the end of the line in its place.
        item.BtnDelete = line.AddButton("Delete", Style.RedFace, out var cue).Sized(200, -1);
        line.AddRect("End").Sized(1, -1);
        cue.Value = "{{Cue}}";
        item.BtnDelete.Clicked += item.Delete;
        item.DynamicText = new(name, value, cue);
        return item;
    }
}
