using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>
/// The name of what is in view, at the top of the screen, and below it the list of everything that the player can view.
/// </summary>
internal static class ViewSelectPart
{
    public static UIViewSelectList Build(SceneObject view)
    {
        var holder = view.AddRect("UIViewSelectList").At(Corner.T, 0, Style.Margin, 560, 64);
        var list = holder.Add<UIViewSelectList>();
        holder.Add<UIWhenNeeded>();

        var squad = holder.AddPanel("Squad").At(Corner.C, 0, 0, 112, 64).SceneObject;
        squad.AddIcon(Icons.Squad, Style.Squad).At(Corner.L, 16, 0, 36, 36);
        squad.AddIcon(Icons.Down, Style.Quiet).At(Corner.R, 16, 0, 28, 28);
        squad.Add<Button>().Reaching().Clicked += list.Toggle;
        list.SquadView = squad;

        // The arrow lies on the right end of the base's own plate.
        var arrow = holder.AddBareButton("Base", Icons.Down, 28).At(Corner.R, 0, 0, 64, 64);
        arrow.Clicked += list.Toggle;
        arrow.SceneObject.AddLine().At(Corner.L, 0, 0, 1.5f, 40);
        // A press on the name does the same, up to the button with the level.
        arrow.SceneObject.AddRect<UIHitSurface>("Reach").Fill(left: 64 + 64 - 560).Transform.SiblingIndex = 0;
        list.BaseView = arrow.SceneObject;

        var panel = holder.AddPanel("List", Style.Solid).At(Corner.T, 0, 72, 400, 100);
        list.ListTransform = panel.SceneObject;
        panel.SceneObject.Active = false;
        var column = panel.SceneObject.Add<VerticalLayout>();
        column.Padding = new(12);
        column.Spacing = new(Style.Gap);
        panel.SceneObject.Add<FitToContent>().Width = false;
        list.ItemPrefab = BuildRow(panel.SceneObject);
        return list;
    }

    private static UIViewSelectItem BuildRow(SceneObject list)
    {
        var button = list.AddButton("{{Name}}", Style.Card, out var name).Sized(-1, Style.TouchHeight);
        name.Anchor = new(0, 0.5f);
        name.Fill(24, 0, 24);
        var row = button.SceneObject.Add(new UIViewSelectItem { DynamicText = new(name) });
        button.Clicked += row.SelectItem;
        return row;
    }
}
