/*
 * Draws the gallery in a wide and a tall window and expects no errors and between 1 and 40 draws.
 */
using System.IO;
using Kelmora.Engine.Interface;
using Kelmora.Engine.Tests.Interface.Gallery;

namespace Kelmora.Engine.Tests.Interface;

public sealed class GalleryTests
{
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1080, 1920)]
    public void Every_sheet_is_drawn_without_an_error(int width, int height)
    {
        using var pictures = new GalleryPictures(width, height);
        // A folder is made and passed on if the variable is set and not empty; otherwise null is
        // passed.
        pictures.TakeAll(Environment.GetEnvironmentVariable("GALLERY_PICTURES") is { Length: > 0 } folder ? Directory.CreateDirectory(folder).FullName : null);
        Assert.Empty(pictures.Errors);
        Assert.InRange(InterfacePass.DrawCount, 1, 40);
    }
}
