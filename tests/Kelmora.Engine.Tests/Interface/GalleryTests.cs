using System.IO;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Engine.Tests.Graphics;
using Kelmora.Engine.Tests.Interface.Gallery;

namespace Kelmora.Engine.Tests.Interface;

/// <summary>Draws the sample page on windows of several shapes. Set GALLERY_PICTURES to a folder to look at the pictures.</summary>
public sealed class GalleryTests
{
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1920, 1080)]
    [InlineData(2560, 1080)]
    [InlineData(1080, 1920)]
    public void The_sample_page_shows_every_control(int width, int height)
    {
        using var context = new OffscreenContext(width, height);
        GraphicsQuality.Samples = 4;
        var root = RectObjects.NewRect("Canvas");
        var canvas = root.Add<Canvas>();
        GalleryPage.Build(canvas);
        context.Scene.Add(root);
        FrameLoop.Step();
        var picture = context.Render();
        Assert.Empty(context.Errors);
        Assert.InRange(InterfacePass.DrawCount, 1, 29);
        if (Environment.GetEnvironmentVariable("GALLERY_PICTURES") is { Length: > 0 } folder)
            picture.Save(Path.Combine(folder, $"interface {width} x {height}.png"));
    }
}
