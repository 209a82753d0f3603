using Kelmora.Engine.Interface;

namespace Kelmora.Content.Look;

/// <summary>
/// Sizes, colours and controls of every screen. A page is built of the Add-calls here and put into place with
/// <see cref="Placing"/>; what a page misses is added here, so that the next one has it too.
/// </summary>
public static partial class Style
{
    /// <summary>
    /// The heights of letters: for explanations, for names and amounts, and for the most important thing on a page.
    /// </summary>
    public const float Small = 22;
    public const float Normal = 30;
    public const float Large = 44;

    /// <summary>The least height of everything that can be pressed.</summary>
    public const float TouchHeight = 88;

    /// <summary>The distance from plates to the edge of the screen, and from the edge of panels to what is in them.</summary>
    public const float Margin = 24;

    /// <summary>The distance between plates, and between groups of them.</summary>
    public const float Gap = 8;
    public const float GroupGap = 12;

    /// <summary>The backgrounds of plates over the land, and of panels with text.</summary>
    public static readonly Color Panel = Color.Hex(0x11181D, 0.88f);
    public static readonly Color Solid = Color.Hex(0x11181D);

    /// <summary>
    /// The backgrounds of rows and cards, of less important buttons, of what is empty or closed, and of bars.
    /// </summary>
    public static readonly Color Card = Color.Hex(0x23303A);
    public static readonly Color Plain = Color.Hex(0x33434E);
    public static readonly Color Deep = Color.Hex(0x1D282F);
    public static readonly Color Well = Color.Black.WithAlpha(0.45f);

    public static readonly Color Hairline = Color.White.WithAlpha(0.09f);

    /// <summary>The colours of names and values, of explanations, and of what can't be used.</summary>
    public static readonly Color Ink = Color.Hex(0xEEF3F6);
    public static readonly Color Quiet = Color.Hex(0xA3B3BE);
    public static readonly Color Faint = Color.Hex(0x6F808B);

    /// <summary>The colour of what can be done now, and of an edge around it.</summary>
    public static readonly Color Accent = Color.Hex(0x00639E);
    public static readonly Color AccentEdge = Color.Hex(0x2E9BDC);

    /// <summary>The colour of coins, income and rewards.</summary>
    public static readonly Color Amber = Color.Hex(0xDEA600);

    /// <summary>The colour of what is lit, won or gained, and of a speaker's name.</summary>
    public static readonly Color Lamp = Color.Hex(0xFFC46B);

    /// <summary>The colour of the hero, the squad, their missions and ways, and of gems.</summary>
    public static readonly Color Squad = Color.Hex(0x3BA7D9);

    /// <summary>
    /// The colours of danger and refusal: for signs, for buttons by which something is lost for good, and for texts.
    /// </summary>
    public static readonly Color Red = Color.Hex(0xE5533D);
    public static readonly Color RedFace = Color.Hex(0x8E3126);
    public static readonly Color RedText = Color.Hex(0xFF8A75);

    /// <summary>The colour that darkens the screen behind dialogs.</summary>
    public static readonly Color Dim = Color.Black.WithAlpha(0.6f);

    /// <summary>
    /// The orders of the layers. The splash covers the pages, but not a question that has to be asked at the start.
    /// </summary>
    public const int PageOrder = 100;
    public const int SplashOrder = 200;
    public const int DialogOrder = 300;

    /// <summary>A plate over the land.</summary>
    public static Plate AddPanel(this SceneObject parent, string name, Color? color = null)
    {
        var panel = parent.AddRect<Plate>(name);
        panel.Sprite = Shapes.Rounded;
        panel.Color = color ?? Panel;
        return panel;
    }

    /// <summary>
    /// A panel that comes in over an edge of the screen. Its object reaches to the edge, so that nothing stays behind when it
    /// slides away by its own size; the panel lies a margin within, as large as given.
    /// </summary>
    /// <param name="along">How far along the edge from the middle, or from the corner.</param>
    public static SceneObject AddSliding(this SceneObject parent, string name, Corner edge, float along, float width, float height, out Plate panel)
    {
        var isSideways = edge is Corner.L or Corner.R;
        var slide = parent.AddRect(name);
        if (isSideways)
            slide.At(edge, 0, along, width + Margin, height);
        else
            slide.At(edge, along, 0, width, height + Margin);
        panel = slide.AddPanel("Panel", Solid).Fill(
            edge == Corner.L ? Margin : 0, edge is Corner.BL or Corner.B or Corner.BR ? Margin : 0,
            edge == Corner.R ? Margin : 0, edge is Corner.TL or Corner.T or Corner.TR ? Margin : 0);
        return slide;
    }

    /// <summary>Marks the chosen one of a list; switch its object on and off.</summary>
    public static Image AddSelection(this SceneObject parent)
    {
        var selection = parent.AddRect<Image>("Selection").Fill();
        selection.Sprite = Shapes.Selection;
        selection.Color = AccentEdge;
        selection.IsHitTarget = false;
        return selection;
    }

    /// <summary>A row or card on a panel.</summary>
    public static Plate AddCard(this SceneObject parent, string name)
    {
        var card = parent.AddPanel(name, Card);
        card.EdgeColor = Color.Clear;
        return card;
    }

    /// <summary>
    /// A row or card that can only be read. It looks sunk, so that the player doesn't take it for a button.
    /// </summary>
    public static Plate AddWell(this SceneObject parent, string name)
    {
        var well = parent.AddCard(name);
        well.Color = Well;
        return well;
    }

    /// <summary>An icon in its colour, as large as fits.</summary>
    public static Image AddIcon(this SceneObject parent, Sprite? sprite, Color? color = null)
    {
        var icon = parent.AddRect<Image>(sprite?.Name ?? "Icon");
        icon.Sprite = sprite;
        icon.KeepsAspect = true;
        icon.Color = color ?? Ink;
        icon.IsHitTarget = false;
        return icon;
    }

    /// <summary>A fine line across, between groups.</summary>
    public static Image AddLine(this SceneObject parent)
    {
        var line = parent.AddRect<Image>("Line");
        line.Color = Hairline;
        line.IsHitTarget = false;
        return line;
    }

    /// <summary>A column, whose parts stand one below the other.</summary>
    public static VerticalLayout AddColumn(this SceneObject parent, string name = "Column", float gap = Gap)
    {
        var column = parent.AddRect<VerticalLayout>(name);
        column.Spacing = new(gap);
        return column;
    }

    /// <summary>A row, whose parts stand side by side.</summary>
    public static HorizontalLayout AddRow(this SceneObject parent, string name = "Row", float gap = Gap)
    {
        var row = parent.AddRect<HorizontalLayout>(name);
        row.Spacing = new(gap);
        return row;
    }
}
