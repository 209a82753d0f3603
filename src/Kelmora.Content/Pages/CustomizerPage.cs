/*
 * Builds the page for dressing the hero: two side panels of rows around a pivot for the figure.
 * AddKind and AddColor each turn a row from AddRow into a chooser with a step back and a step on,
 * while AddExtras makes a grid of toggles from one template. Build ties the rows together, giving
 * the headgear its colour row, and leads the Done button back to the customizer.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Menus;

namespace Kelmora.Content.Pages;

/// <summary>
/// The page where the player dresses the hero: clothes at the left, the hero in the middle, extras and colours at the
/// right.
/// </summary>
internal static class CustomizerPage
{
    public static readonly Page<UIPlayerCustomizer> Page = new("UIPlayerCustomizer", Build);

    /// <summary>
    /// The inner width of both side panels. AddSide adds the margins to it, and AddExtras divides
    /// it into two cells, so the three have to agree.
    /// </summary>
    private const float RowWidth = 480;
    private const float FigureSize = 306;

    private static UIPlayerCustomizer Build(SceneObject parent)
    {
        // The page starts hidden.
        var page = parent.AddRect<UIHitSurface>(Page.Name).Fill().SceneObject;
        page.Active = false;
        var customizer = page.Add<UIPlayerCustomizer>();
        page.AddStage(60);
        // The hero stands at the bottom of this place, in the light and between the panels, whatever the height of the
        // screen is.
        var pivot = page.AddRect("Place").At(Corner.C, 0, 0, 0, 1080).AddRect("Figure").At(Corner.C, 0, 60, 0, 0);
        // One unit of the hero's model becomes 306 units of the page, and the half turn makes a
        // model that looks along +z look along -z.
        pivot.Transform.LocalScale = new(FigureSize);
        pivot.Transform.LocalRotation = Turn.About(Vector3.UnitY, 180);
        customizer.DisplayPivot = pivot.Rect();

        var panel = page.AddRect("Panel").Fill();
        customizer.Panel = panel.Rect();
        var left = AddSide(panel, Corner.L, "Outfit");
        // The headgear is kept because it needs the row of the hat's colour, which is created only
        // later, in the other panel.
        var headgear = AddKind(left, Wardrobe.Headgear);
        AddKind(left, Wardrobe.Coats);
        AddExtras(left);
        var right = AddSide(panel, Corner.R, "Colours");
        AddColor(right, Wardrobe.Skin);
        // The coat, the scarf and the hat get the skin tones as their Without; the row for the
        // skin itself does not.
        foreach (var channel in (string[])[Wardrobe.Coat, Wardrobe.Scarf])
            AddColor(right, channel).Without = Wardrobe.SkinTones;
        headgear.ColorCustomizer = AddColor(right, Wardrobe.Hat);
        headgear.ColorCustomizer.Without = Wardrobe.SkinTones;
        // AddSide returns the column of rows, not the plate, so the step to the parent is needed
        // to put the button on the plate itself instead of among the rows. Another layer in
        // AddSide would move the button.
        right.Transform.Parent!.SceneObject.AddButton("Done", Style.Accent)
            .AlongBottom(Style.TouchHeight, Style.Margin, Style.Margin, Style.Margin).Clicked += customizer.NavigateBack;
        return customizer;
    }

    private static SceneObject AddSide(SceneObject panel, Corner side, string title)
    {
        // With a margin taken off at each side, exactly RowWidth remains for the rows. The title
        // ends at 16 + 60 = 76 from the top, and the rows begin at 96.
        var plate = panel.AddPanel(title, Style.Solid).At(side, Style.Margin, 0, RowWidth + 2 * Style.Margin, 620).SceneObject;
        plate.AddName(title, Style.Large).AlongTop(60, Style.Margin, Style.Margin, 16);
        return plate.AddColumn("Rows", Style.GroupGap).Fill(Style.Margin, Style.Margin, Style.Margin, 96).SceneObject;
    }

    private static UIPlayerCustomizerCategory AddKind(SceneObject column, string category)
    {
        var row = AddRow(column, category, out var back, out var on);
        // The category is both the name of the row and the key by which the component knows its
        // items. The upper, quiet text names the category and the lower one the chosen item.
        var kind = row.Add(new UIPlayerCustomizerCategory
        {
            CategoryName = category,
            DynamicText = new(row.AddName("{{Name}}", Style.Small, Style.Quiet, Corner.C).Fill(96, 50, 96, 6),
                row.AddName("{{Selected}}", side: Corner.C).Fill(96, 6, 96, 32)),
        });
        back.Clicked += kind.PrevSelectedPart;
        on.Clicked += kind.NextSelectedPart;
        return kind;
    }

    private static UIPlayerCustomizerColor AddColor(SceneObject column, string channel)
    {
        var row = AddRow(column, channel, out var back, out var on);
        // The sample covers 100 to 140 from the left, which is why the texts start at 140 here and
        // not at 96. It takes no hits, so a press on it goes to the row.
        var sample = row.AddRect<Image>("Sample").At(Corner.L, 100, 0, 40, 40);
        sample.Sprite = Shapes.Disc;
        sample.IsHitTarget = false;
        var color = row.Add(new UIPlayerCustomizerColor
        {
            Channel = channel, Colorizer = sample,
            DynamicText = new(row.AddName("{{Name}}", Style.Small, Style.Quiet, Corner.C).Fill(140, 50, 96, 6),
                row.AddName("{{Display}}", side: Corner.C).Fill(140, 6, 96, 32)),
        });
        back.Clicked += color.PrevSelectedPart;
        on.Clicked += color.NextSelectedPart;
        return color;
    }

    /// <summary>
    /// Makes a row with an arrow at each end and hands both out, so that the caller attaches what
    /// they do. A press elsewhere on the row clicks the right arrow, and so runs whatever the
    /// caller has attached by then. The method is passed directly because a lambda can't capture an
    /// out parameter.
    /// </summary>
    private static SceneObject AddRow(SceneObject column, string name, out Button back, out Button on)
    {
        var row = column.AddCard(name).Sized(-1, Style.TouchHeight).SceneObject;
        back = row.AddBareButton("Back", Icons.Left).ForMany().At(Corner.L, 0, 0, Style.TouchHeight, Style.TouchHeight);
        on = row.AddBareButton("On", Icons.Right).ForMany().At(Corner.R, 0, 0, Style.TouchHeight, Style.TouchHeight);
        // A press on the name also chooses the next item.
        row.Add<Button>().ForMany().Clicked += on.Click;
        return row;
    }

    private static void AddExtras(SceneObject column)
    {
        column.AddName(Wardrobe.Extras, Style.Small, Style.Quiet).Sized(-1, 32);
        var grid = column.AddRect<GridLayout>("Grid").Sized(-1, 188);
        // Two cells and the gap between them fill RowWidth exactly, which gives two columns.
        grid.CellSize = new((RowWidth - Style.GroupGap) / 2, Style.TouchHeight);
        grid.Spacing = new(Style.GroupGap);
        // Only one cell is built; the grid component gets it as the template for its items. The
        // toggle's mark is the selection frame.
        var cell = grid.SceneObject.AddCard("Extra").SceneObject;
        var toggle = cell.Add<Toggle>();
        toggle.Mark = cell.AddSelection().SceneObject;
        var item =
            cell.Add(new UIPlayerCustomizerCategoryGridItem { Toggle = toggle, DynamicText = new(cell.AddName("{{Name}}", side: Corner.C).Fill(12, 0, 12)) });
        grid.SceneObject.Add(new UIPlayerCustomizerCategoryGrid { CategoryName = Wardrobe.Extras, ItemTemplate = item });
    }
}
