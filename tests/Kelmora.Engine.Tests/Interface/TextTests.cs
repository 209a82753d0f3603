/*
 * Checks how a text turns its value into plain text, lines and vertices: markup, colours,
 * wrapping, fitting, shrinking and cutting off. The tests set Value and then read PlainText,
 * LineCount or Mesh, mostly without running a frame, so these must be up to date as soon as they
 * are read. Each visible character has four vertices in the mesh, in reading order, and white
 * space has none; many of the index sums below rest on that. The icon registry is static, so the
 * constructor fills it and Dispose empties it.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface;

public sealed class TextTests : IDisposable
{
    private readonly TestPage _page = new();
    private readonly Text _text;

    public TextTests()
    {
        _text = _page.Add<Text>("text", 100, 100, 800, 400);
        InlineIcons.Register("Coin", new DrawnSprite(new(64, 64), static _ => { }));
    }

    public void Dispose()
    {
        InlineIcons.Clear();
        _page.Dispose();
    }

    /// <summary>
    /// A tag is taken out only if it is known and its value can be read: Coin is registered and
    /// None is not, and a colour given by name stays in the text. An icon leaves one placeholder
    /// character behind, and \r\n counts as one line break.
    /// </summary>
    [Theory]
    [InlineData("plain", "plain")]
    [InlineData("<b>bold</b> and <color=#8af>blue</color>", "bold and blue")]
    [InlineData("a<br>b\r\nc", "a\nb\nc")]
    [InlineData("5 <icon=Coin>", "5 \uFFFC")]
    [InlineData("<size=50%>half</size><size=60>large</size>", "halflarge")]
    [InlineData("1 < 2 > 1, <unknown>, <color=red>, <icon=None>", "1 < 2 > 1, <unknown>, <color=red>, <icon=None>")]
    [InlineData("<b", "<b")]
    [InlineData("", "")]
    public void Markup_is_read_and_other_brackets_stay_in_the_text(string value, string plain)
    {
        _text.Value = value;
        Assert.Equal(plain, _text.PlainText);
        Assert.Equal(value, _text.Value);
        var visible = 0;
        foreach (var c in plain)
            visible += char.IsWhiteSpace(c) || char.IsControl(c) ? 0 : 1;
        Assert.Equal(visible * 4, _text.Mesh.VertexCount);
    }

    [Fact]
    public void Colours_and_sizes_reach_the_vertices_in_reading_order()
    {
        _text.Color = new Color(1, 1, 1, 0.5f);
        _text.Value = "a<color=#8af>b</color> <color=#11223344>c<size=60>d</size></color>";
        var colors = _text.Mesh.Colors;
        // A colour without alpha takes that of the text, 0.5 or 128, while one with alpha is
        // multiplied by it: 0x44 * 0.5 = 0x22. The space has no vertices, so c starts at index 8
        // and not at 12.
        Assert.Equal(new Color32(255, 255, 255, 128), colors[0]);
        Assert.Equal(new Color32(0x88, 0xAA, 0xFF, 128), colors[4]);
        Assert.Equal(new Color32(0x11, 0x22, 0x33, 0x22), colors[8]);
        var places = _text.Mesh.Positions;
        Expect.Less(places[0].X, places[4].X);
        Expect.Less(places[4].X, places[8].X);
        Expect.Less(places[8].X, places[12].X);
        // Vertices 0 and 1 of a character span its height, so this compares the d at size 60 with
        // the a at the size of the text.
        Expect.More(places[13].Y - places[12].Y, 1.5f * (places[1].Y - places[0].Y));
    }

    [Fact]
    public void Vertices_that_were_changed_from_outside_stay_until_the_text_changes()
    {
        _text.Value = "Hello";
        _page.Step();
        var before = _text.Mesh.Positions[0];
        _text.Mesh.Positions[0] = new(1, 2, 3);
        _text.Mesh.Colors[0] = new(9, 9, 9);
        // Tells the text that its mesh was written to, so that the page takes over the new
        // vertices. Neither the move nor setting an equal value may lay the text out again, which
        // would overwrite them.
        _text.MarkWritten();
        _text.RectTransform.AnchoredPosition += new Vector2(50, 0);
        _text.Value = "Hello";
        _page.Step();
        Assert.Equal(new Vector3(1, 2, 3), _text.Mesh.Positions[0]);
        Assert.Contains(new Color32(9, 9, 9), _page.Canvas.Page.Mesh.Colors.ToArray());
        _text.Value = "Hellos";
        // The first vertex is back at its old place although the rectangle moved by 50, since
        // positions are relative to the rectangle.
        Assert.Equal(before, _text.Mesh.Positions[0]);
    }

    /// <summary>
    /// At width 10 each of the 11 letters gets its own line and the two spaces get none. An empty
    /// line counts, also the one after a final line break, so the fourth case has four. The
    /// Japanese text has no spaces and may break after each of its 7 characters.
    /// </summary>
    [Theory]
    [InlineData("one two three", 1000, 1)]
    [InlineData("one two three", 10, 13 - 2)]
    [InlineData("one two three", 100, 3)]
    [InlineData("one\n\nthree\n", 1000, 4)]
    [InlineData("基地は守られた", 32, 7)]
    public void Lines_break_between_words_or_anywhere_if_they_have_to(string value, float width, int lines)
    {
        _text.RectTransform.SetWidth(width);
        _text.Value = value;
        Assert.Equal(lines, _text.LineCount);
    }

    [Fact]
    public void A_text_fits_into_its_preferred_size()
    {
        _text.SceneObject.Add<FitToContent>();
        foreach (var value in new[] { "Hello", "a somewhat longer text, with <b>bold</b> words", "12.5k", "W", "iiiiiiii" })
        {
            _text.Value = value;
            // The rectangle has to follow the new value without a frame in between. A preferred
            // width that is even slightly too small would wrap the last word and give a second
            // line.
            Assert.Equal(1, _text.LineCount);
            var rect = _text.RectTransform.Rect;
            foreach (var place in _text.Mesh.Positions)
                Assert.True(place.X > rect.XMin - 2 && place.X < rect.XMax + 2 && place.Y > rect.YMin - 2 && place.Y < rect.YMax + 2,
                    $"{value}: {place} in {rect}");
        }
    }

    [Theory]
    [InlineData("Shore", 300, 50, false, 1, "", 1)]
    [InlineData("Lighthouse at the pier", 300, 50, false, 1, "", 0.9f)]
    [InlineData("The lighthouse at the very end of the long pier", 300, 50, false, 1, "…", 0.74f)]
    [InlineData("Everybody recovers a fifth sooner while the tea is hot and the lamps are lit until morning", 300, 60, true, 2, "…", 0.74f)]
    public void A_text_without_room_shrinks_and_is_then_cut_off(string value, float width, float height, bool wraps, int lines, string end, float mostLarge)
    {
        _text.SmallestSize = 22;
        _text.Wraps = wraps;
        _text.RectTransform.SizeDelta = new(width, height);
        _text.Value = value;

        Assert.Equal(lines, _text.LineCount);
        // Without a cut, each character other than a space is drawn: "Lighthouse at the pier" has
        // 19 of them, so 76 vertices.
        var seen = _text.Mesh.VertexCount / 4;
        Assert.Equal(end == "", seen == value.Replace(" ", "").Length);
        var (left, right) = (_text.RectTransform.Rect.XMin - 2, _text.RectTransform.Rect.XMax + 2);
        foreach (var place in _text.Mesh.Positions)
            Assert.InRange(place.X, left, right);
        // The text itself stays complete.
        Assert.Equal(value, _text.PlainText);
        // The height of the first letter is taken while the text is shrunk, and again below once
        // shrinking is switched off. The quotient is the scale: for 0.74 it may lie between 0.61
        // and 0.84.
        var first = _text.Mesh.Positions[1].Y - _text.Mesh.Positions[0].Y;
        _text.SmallestSize = null;
        Assert.InRange(first / (_text.Mesh.Positions[1].Y - _text.Mesh.Positions[0].Y), mostLarge - 0.13f, mostLarge + 0.1f);
    }
}
