/*
 * Checks where rectangles land for given anchors, pivots, positions, sizes, scales and turns, and
 * how large the canvas becomes on screens of other shapes. The tests place rectangles on a
 * TestPage, then read them back through RectIn, which measures in the space of another rectangle,
 * and ScreenRect, which measures on the screen from its lower left. xUnit creates the class anew
 * for each case, so no case sees the rectangles of another. Dispose has to run in between, because
 * the scenes and the input device are static.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface;

public sealed class RectangleTests : IDisposable
{
    private readonly TestPage _page = new();

    public void Dispose() => _page.Dispose();

    // The parent is 400 x 200, and its own pivot is (0.5, 0.5), so its corner lies at (-200, -100).
    // The values: anchors min and max; pivot; position; size delta; expected corner (from the parent's lower left) and size.
    [Theory]
    [InlineData(0, 0, 0, 0, 0, 0, 10, 20, 100, 50, 10, 20, 100, 50)]
    [InlineData(0, 0, 0, 0, 1, 1, 10, 20, 100, 50, -90, -30, 100, 50)]
    [InlineData(0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0, 0, 100, 50, 150, 75, 100, 50)]
    [InlineData(0, 0, 1, 1, 0.5f, 0.5f, 0, 0, -20, -40, 10, 20, 380, 160)]
    [InlineData(0, 0, 1, 1, 0, 0, 0, 0, 0, 0, 0, 0, 400, 200)]
    [InlineData(0, 0, 1, 1, 1, 0.25f, 0, 0, 0, 0, 0, 0, 400, 200)]
    [InlineData(0.25f, 0, 0.75f, 1, 0, 1, 5, -5, 10, 20, 105, -25, 210, 220)]
    public void A_rectangle_lies_where_its_anchors_pivot_position_and_size_put_it(float minX, float minY, float maxX, float maxY, float pivotX, float pivotY,
        float x, float y, float width, float height, float cornerX, float cornerY, float sizeX, float sizeY)
    {
        var parent = _page.Add<Image>("parent", 300, 400, 400, 200).RectTransform;
        parent.Pivot = new(0.5f, 0.5f);
        // With the pivot in the centre, (500, 500) puts the lower left corner at (500 - 200, 500 -
        // 100) = (300, 400), which the screen check below adds to the expected corner.
        parent.AnchoredPosition = new(500, 500);
        var rect = parent.SceneObject.AddRect("child").Rect();
        rect.SetAnchors(new(minX, minY), new(maxX, maxY));
        rect.Pivot = new(pivotX, pivotY);
        rect.AnchoredPosition = new(x, y);
        rect.SizeDelta = new(width, height);

        // The size is the span of the anchors plus the size delta. In the last case the width is
        // 0.5 * 400 + 10 = 210 and the height 200 + 20 = 220; the pivot is at the top, so the
        // upper edge lies at 200 - 5 = 195 and the lower one at 195 - 220 = -25.
        Assert.Equal(new Vector2(sizeX, sizeY), rect.Size);
        Assert.Equal(new Vector2(cornerX - 200, cornerY - 100), rect.RectIn(parent).Min);
        Assert.Equal(new Vector2(300 + cornerX, 400 + cornerY), _page.Canvas.ScreenRect(rect).Min);
        // The offsets describe the same place, and can restore it.
        var (low, high) = (rect.OffsetMin, rect.OffsetMax);
        Assert.Equal(new Vector2(cornerX - 400 * minX, cornerY - 200 * minY), low);
        // Both offsets are wiped first, so that the two setters have to restore position and size
        // by themselves. In the last case low is (5, -25) and high is (15, -5), which gives the
        // size delta (10, 20) again.
        rect.SetOffsets(default, default);
        rect.OffsetMin = low;
        rect.OffsetMax = high;
        Assert.Equal(new Vector2(x, y), rect.AnchoredPosition);
        Assert.Equal(new Vector2(width, height), rect.SizeDelta);
    }

    [Fact]
    public void A_new_pivot_moves_a_rectangle_with_fixed_anchors_and_is_the_centre_of_turning_and_scaling()
    {
        var rect = _page.Add<Image>("slides", 100, 100, 200, 80).RectTransform;
        rect.Pivot = new(0, 1);
        // The anchored position stays and now holds the upper left corner, so the rectangle hangs
        // 80 down from y = 100.
        Assert.Equal(new Vector2(100, 20), _page.Canvas.ScreenRect(rect).Min);
        rect.LocalScale = new(2, 2, 1);
        Assert.Equal(new Rect(100, -60, 400, 160), _page.Canvas.ScreenRect(rect));
        rect.LocalScale = Vector3.One;
        // Seen from the pivot at (100, 100), a quarter turn carries the width of 200 upwards to y
        // = 300 and the height of 80 to the right, to x = 180. This holds only with the scale back
        // at one.
        rect.LocalRotation = Turn.About(Vector3.UnitZ, 90);
        var turned = _page.Canvas.ScreenRect(rect);
        Assert.Equal(100, turned.XMin, 0.01f);
        Assert.Equal(180, turned.XMax, 0.01f);
        Assert.Equal(300, turned.YMax, 0.01f);
    }

    [Theory]
    [InlineData(1280, 720, 1920, 1080)]
    [InlineData(2560, 1080, 2560, 1080)]
    [InlineData(1080, 1920, 1920, 3413.333f)]
    public void The_canvas_is_never_smaller_than_the_pages_made_for_it(int width, int height, float unitsX, float unitsY)
    {
        // Pixels are divided by the smaller of width / 1920 and height / 1080. For 1080 x 1920
        // that is 0.5625, so the height becomes 1920 / 0.5625 = 3413.33.
        _page.Device.Resize(width, height);
        _page.Step();
        var size = _page.Canvas.RectTransform.Size;
        Assert.Equal(unitsX, size.X, 0.01f);
        Assert.Equal(unitsY, size.Y, 0.01f);
        // The origin of the canvas is its centre, so the upper right corner of the screen maps to
        // half the size.
        Assert.True(_page.Canvas.ScreenToLocal(_page.Canvas.RectTransform, new(width, height), out var corner));
        Expect.Less(Vector2.Distance(size / 2, corner), 0.01f);
    }

    [Fact]
    public void A_copy_lies_where_its_template_lies()
    {
        var source = RectObjects.NewRect("row");
        source.Rect().At(new(0, 1), new(5, -7), new(300, 40));
        source.Add<Image>().Color = Color.Black;
        var copy = Template.Instantiate(source, _page.Root);
        Assert.Equal(new Rect(5, 1080 - 47, 300, 40), _page.Canvas.ScreenRect(copy.Rect()));
        Assert.Equal(Color.Black, copy.Get<Image>()!.Color);
    }

    [Fact]
    public void A_rectangle_placed_by_a_corner_stays_there_with_another_pivot()
    {
        var rect = _page.Root.AddRect("plate").Rect().At(new(1, 1), new(-24, -24), new(200, 100), pivot: new(0.5f, 0.5f));
        var placed = rect.RectIn(_page.Canvas.RectTransform);
        Assert.Equal(new Vector2(960 - 24, 540 - 24), placed.Max);
        // Doubling about the central pivot leaves the centre in place; about the upper right
        // corner it would move by (-100, -50).
        rect.LocalScale = new(2);
        Assert.Equal(placed.Center, rect.RectIn(_page.Canvas.RectTransform).Center);
    }
}
