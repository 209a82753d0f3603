/*
 * Checks rows, columns, grids and texts that fit their content, on a fresh TestPage for every
 * test. Sizes and places are read straight after a change, without stepping the page, so the
 * layouts have to be current at the moment of reading. Expected values are written as sums of
 * padding, rows and spacing, which shows where a wrong number comes from.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface;

public sealed class LayoutTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for every test case, so no case sees objects of
    /// another.
    /// </summary>
    private readonly TestPage _page = new();

    public void Dispose() => _page.Dispose();

    [Fact]
    public void Sizes_are_up_to_date_whenever_they_are_read()
    {
        var column = _page.Add<VerticalLayout>("column", 0, 0, 300, 10);
        // The width stays at the given 300 and the height follows the rows; the 10 given above is
        // replaced.
        column.SceneObject.Add<FitToContent>().Width = false;
        // Left 10, right 20, top 5 and bottom 15, as the checks below show: the rows are 300 - 10
        // - 20 = 270 wide and begin 5 below the top.
        column.Padding = new Edges(10, 20, 5, 15);
        column.Spacing = new(0, 4);
        var rows = new List<RectTransform>();
        for (var i = 0; i < 3; i++)
            rows.Add(AddRow(column.SceneObject, 40 + i * 10));
        Assert.Equal(5 + 40 + 4 + 50 + 4 + 60 + 15, column.RectTransform.Size.Y);
        Assert.Equal(new Vector2(270, 50), rows[1].Size);
        Assert.Equal(new Vector2(10, 5 + 40 + 4), FromTop(rows[1]));

        // A hidden row gives up its spacing along with its height, so the next one starts at 5 and
        // not at 9.
        rows[0].SceneObject.Active = false;
        Assert.Equal(5, FromTop(rows[1]).Y);
        rows[1].SceneObject.Get<LayoutElement>()!.Preferred = new(-1, 80);
        Assert.Equal(5 + 80 + 4, FromTop(rows[2]).Y);
        // The order of siblings decides the place: the last row now comes first, right below the
        // padding.
        rows[2].SiblingIndex = 0;
        Assert.Equal(5, FromTop(rows[2]).Y);
        column.RectTransform.SetWidth(400);
        Assert.Equal(370, rows[1].Size.X);

        // Screen Y grows upwards, so the distance from the top is the difference of the upper
        // edges.
        Vector2 FromTop(RectTransform rect)
        {
            var (own, around) = (_page.Canvas.ScreenRect(rect), _page.Canvas.ScreenRect(column.RectTransform));
            return new(own.XMin - around.XMin, around.YMax - own.YMax);
        }
    }

    // The minimum, preferred and flexible width of the first; the second prefers 100, and is fixed. The row is 400 wide.
    [Theory]
    [InlineData(0, 100, 0, false, 100, 100)]
    [InlineData(0, 100, 1, false, 300, 100)]
    [InlineData(0, 100, 0, true, 200, 200)]
    [InlineData(50, 500, 0, false, 300, 100)]
    [InlineData(350, 500, 0, false, 350, 100)]
    public void A_row_shares_out_its_room(float min, float preferred, float flexible, bool expands, float first, float second)
    {
        // With 400 to share, both get their preferred 100 and 200 stay free. A flexible first one
        // takes all of that (300), and a row that expands halves it (200 each). Wanting 500, the
        // first gets the 300 that the second's minimum leaves. A minimum of 350 is kept even
        // though 350 + 100 overflows the row.
        var row = _page.Add<HorizontalLayout>("row", 0, 0, 400, 50);
        row.Expands = expands;
        var wishes = row.SceneObject.AddRect<LayoutElement>("first");
        wishes.Min = new(min, -1);
        wishes.Preferred = new(preferred, -1);
        wishes.Flexible = new(flexible, 0);
        var other = row.SceneObject.AddRect<LayoutElement>("second");
        other.Min = other.Preferred = new(100, -1);
        Assert.Equal(new Vector2(first, 50), wishes.SceneObject.Rect().Size);
        Assert.Equal(second, other.SceneObject.Rect().Size.X);
    }

    [Fact]
    public void A_grown_text_moves_what_comes_after_it_through_layouts_within_layouts()
    {
        var column = _page.Add<VerticalLayout>("column", 0, 0, 300, 1000);
        var row = column.SceneObject.AddRect<HorizontalLayout>("row");
        var text = row.SceneObject.AddRect<Text>("text");
        text.Value = "short";
        var after = AddRow(column.SceneObject, 10);
        var before = _page.Canvas.ScreenRect(after).YMax;
        // Has to be read while the text is short: its height is then that of one line, the unit
        // for the check below.
        var line = text.RectTransform.Size.Y;
        text.Value = "long enough to need several lines in a column that is only so wide";
        Expect.More(text.LineCount, 2);
        // The text grew by LineCount - 1 lines, and the row after it moves down by just as much.
        Assert.Equal(before - line * (text.LineCount - 1), _page.Canvas.ScreenRect(after).YMax, 0.01f);
    }

    [Fact]
    public void A_stretched_text_grows_as_its_frame_gets_narrower()
    {
        var frame = _page.Add<Image>("frame", 0, 0, 1500, 100);
        var text = frame.SceneObject.AddRect<Text>("text");
        // Anchored along the whole upper edge, and with no SizeDelta, the text is as wide as its
        // frame.
        text.RectTransform.SetAnchors(new(0, 1), Vector2.One);
        text.RectTransform.SizeDelta = default;
        text.SceneObject.Add<FitToContent>().Width = false;
        text.Value = "long enough to need several lines in a frame that is only so wide";
        var line = text.RectTransform.Size.Y;
        // Nothing but the frame changes here; the text has to notice its new width through the
        // anchors.
        frame.RectTransform.SetWidth(300);
        Assert.Equal(line * text.LineCount, text.RectTransform.Size.Y, 0.01f);
        Expect.More(text.LineCount, 2);
    }

    [Fact]
    public void A_grid_fills_row_after_row()
    {
        // Cells are 100 wide, so three with two gaps take 320 of the 330. Seven cells then need
        // three rows, and cell 4 is the middle one of the second row.
        var grid = _page.Add<GridLayout>("grid", 0, 0, 330, 10);
        grid.SceneObject.Add<FitToContent>().Width = false;
        grid.Spacing = new(10);
        var cells = new List<RectTransform>();
        for (var i = 0; i < 7; i++)
            cells.Add(grid.SceneObject.AddRect($"{i}").Rect());
        Assert.Equal(3 * 100 + 2 * 10, grid.RectTransform.Size.Y);
        Assert.Equal(new Rect(110, 110, 100, 100), _page.Canvas.ScreenRect(cells[4]));
        // A fixed number of columns overrides the width: seven cells would need 760, yet they stay
        // in one row.
        grid.Columns = 7;
        Assert.Equal(100, grid.RectTransform.Size.Y);
    }

    /// <summary>
    /// Makes a row with a preferred height; the -1 states no wish for the width, which the column
    /// then sets.
    /// </summary>
    private static RectTransform AddRow(SceneObject column, float height)
    {
        var row = column.AddRect<LayoutElement>("row");
        row.Preferred = new(-1, height);
        return row.SceneObject.Rect();
    }
}
