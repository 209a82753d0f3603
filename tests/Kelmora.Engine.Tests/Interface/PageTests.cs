/*
 * Checks how a canvas page turns graphics into meshes, draws and atlas pictures, and how little it
 * redoes when nothing changes. The tests change objects, call Step to let the page catch up, and
 * then read its mesh, the atlas or the static work counters. Those counters are shared by all
 * pages, so they are compared with an earlier reading and not with fixed numbers.
 */
using Kelmora.Engine.Interface;
using SkiaSharp;

namespace Kelmora.Engine.Tests.Interface;

public sealed class PageTests : IDisposable
{
    private readonly TestPage _page = new();

    public void Dispose() => _page.Dispose();

    [Fact]
    public void Unchanged_texts_take_no_work_and_a_changed_one_is_built_alone()
    {
        var texts = new List<Text>();
        // Twenty columns of 96 and fifteen rows of 72 fill 1920 by 1080 with 300 panels and as
        // many texts.
        for (var i = 0; i < 300; i++)
        {
            var panel = _page.Add<Image>($"panel {i}", i % 20 * 96, i / 20 * 72, 90, 66);
            var text = panel.SceneObject.AddRect<Text>("text");
            text.RectTransform.Fill(4, 4, 4, 4);
            text.Value = $"Text <b>{i}</b>";
            texts.Add(text);
        }
        // Lets the first building settle, so that the counts and the memory measured below belong
        // to idle frames.
        for (var i = 0; i < 3; i++)
            _page.Step();
        // Fewer than 30 draws for 600 graphics means that they are joined into shared draws.
        Assert.InRange(_page.Canvas.Page.Draws.Length, 1, 29);

        var counts = Counts();
        // The smallest of up to three attempts counts, and the loop ends early once an attempt
        // allocates nothing.
        var least = long.MaxValue;
        // The runtime itself allocates some memory now and then.
        for (var attempt = 0; attempt < 3 && least > 0; attempt++)
        {
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            for (var frame = 0; frame < 100; frame++)
            {
                // Setting a text to the value it has must not count as a change.
                for (var i = 0; i < 40; i++)
                    texts[i].Value = texts[i].Value;
                _page.Step();
            }
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - allocated);
        }
        Assert.Equal(0, least);
        Assert.Equal(counts, Counts());

        texts[7].Value = "Other";
        _page.Step();
        // One text is filled, placed, read and built once more; the layout count stays, as the
        // text sits in no layout.
        Assert.Equal((counts.Fills + 1, counts.Places + 1, counts.Reads + 1, counts.Builds + 1, counts.Layouts), Counts());
    }

    [Fact]
    public void A_hidden_image_comes_back_in_its_own_place()
    {
        var first = _page.Add<Image>("first", 960, 540, 10, 10);
        _page.Add<Image>("second", 1060, 540, 10, 10);
        _page.Step();
        foreach (var isShown in new[] { false, true })
        {
            first.SceneObject.Active = isShown;
            _page.Step();
        }
        // An image has four vertices, so 0 and 4 are the first corners of the two images. X is
        // measured from the middle of the page: 960 gives 0 and 1060 gives 100. Had the first
        // image come back behind the second, the two would be swapped.
        var places = _page.Canvas.Page.Mesh.Positions;
        Assert.Equal((0, 100), (places[0].X, places[4].X));
    }

    [Fact]
    public void Pictures_keep_their_content_when_the_atlas_is_filled_anew()
    {
        var images = new List<Image>();
        for (var i = 0; i < 24; i++)
        {
            // Shades run from 100 to 215, so every picture can be told by its red value and none
            // overflows the byte.
            var shade = (byte)(100 + i * 5);
            var image = _page.Add<Image>($"{i}", i * 50, 0, 500, 500);
            image.Sprite = new DrawnSprite(new(10, 10), canvas => canvas.Clear(new SKColor(shade, 0, 0)));
            images.Add(image);
            // Stepping after every image makes the atlas take the pictures one at a time, with
            // earlier ones already in use.
            _page.Step();
        }
        var pixels = Atlas.Texture.Pixels<Color32>();
        for (var i = 0; i < images.Count; i++)
        {
            // Texture coordinates 0 and 2 are opposite corners; their mean, times the atlas size,
            // is the pixel in the middle of the picture, away from its edges.
            var middle = (images[i].Mesh.TexCoords[0] + images[i].Mesh.TexCoords[2]) / 2 * Atlas.Size;
            Assert.Equal(100 + i * 5, pixels[(int)middle.Y * Atlas.Size + (int)middle.X].R);
        }
    }

    [Fact]
    public void A_graphic_that_throws_leaves_the_others_on_the_page()
    {
        using var log = new LogRecorder();
        _page.Add<FailingGraphic>("fails", 0, 0, 10, 10);
        _page.Add<Image>("shows", 0, 0, 10, 10);
        _page.Step();
        _page.Step();
        // The four vertices are those of the image; the one that the failing graphic added before
        // it threw is gone. Two steps log one error, so the failure is not reported anew every
        // frame.
        Assert.Equal(4, _page.Canvas.Page.Mesh.VertexCount);
        Assert.Single(log.Errors);
    }

    private sealed class FailingGraphic : Graphic
    {
        protected override void FillMesh(GraphicMesh mesh)
        {
            // A vertex is added before the throw, so that the page has a half-filled mesh to
            // discard.
            mesh.AddVertex(Vector2.Zero, Color);
            throw new InvalidOperationException("no mesh today");
        }
    }

    private static (int Fills, int Places, int Reads, int Builds, int Layouts) Counts() =>
        (Graphic.FillCount, CanvasPage.PlaceCount, Text.ReadCount, CanvasPage.BuildCount, Layouts.PassCount);

    [Fact]
    public void A_growing_picture_is_drawn_in_few_sizes_and_at_the_end_in_its_own()
    {
        var icon = _page.Add<Image>("icon", 0, 0, 40, 40);
        var drawn = new List<int>();
        // Notes the width in pixels whenever the picture is drawn, so the length of the list is
        // the number of drawings.
        icon.Sprite = new DrawnSprite(new(64, 64), canvas => drawn.Add((int)canvas.LocalClipBounds.Width));
        _page.Step();
        // Goes through 101 sizes, for which at most 14 drawings are allowed.
        for (var size = 40; size <= 440; size += 4)
        {
            icon.RectTransform.SetSize(new(size));
            _page.Step();
        }
        Assert.InRange(drawn.Count, 2, 14);
        var moving = drawn.Count;
        // Once the size rests, one last drawing follows, and no more in the remaining frames.
        for (var frame = 0; frame < 20; frame++)
            _page.Step();
        Assert.Equal(moving + 1, drawn.Count);
    }

    [Fact]
    public void A_picture_too_large_for_the_atlas_is_as_sharp_as_the_others()
    {
        // This picture gets a texture of its own with exactly the size shown; shrunk to 100 by 70,
        // it moves to the shared atlas.
        var glow = _page.Add<Image>("glow", 0, 0, 1100, 770);
        glow.Sprite = new DrawnSprite(new(100, 70), static _ => { });
        _page.Step();
        Assert.Equal((1100, 770), (glow.Texture!.Width, glow.Texture.Height));
        glow.RectTransform.SizeDelta = new(100, 70);
        _page.Step();
        Assert.Same(Atlas.Texture, glow.Texture);
    }
}
