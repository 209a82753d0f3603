using System.IO;
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>Draws the sheets of the gallery without a window.</summary>
internal sealed class GalleryPictures : IDisposable
{
    private static readonly (int Width, int Height)[] Screens = [(1280, 720), (1920, 1080), (2560, 1080), (1080, 1920)];

    private readonly OffscreenContext _context;
    private readonly GalleryPage _gallery;
    private readonly ManualClock _time = new();
    private readonly string _screen;

    public GalleryPictures(int width, int height)
    {
        _screen = $"{width} x {height}";
        _context = new OffscreenContext(width, height);
        GraphicsQuality.Samples = 4;
        Clock.Use(_time);
        _context.Scene.Add(GalleryPage.Build(out _gallery));
        Run(0.1);
    }

    public IReadOnlyList<string> Errors => _context.Errors;

    /// <summary>Draws the named sheets, or all, on screens of every shape, and saves the pictures in a folder.</summary>
    public static void SaveAll(string folder, string[] sheets)
    {
        Directory.CreateDirectory(folder);
        foreach (var (width, height) in Screens)
        {
            using var pictures = new GalleryPictures(width, height);
            pictures.TakeAll(folder, sheets);
            foreach (var error in pictures.Errors)
                Console.WriteLine(error);
        }
    }

    /// <summary>Shows and draws each sheet, and saves the picture when there is a folder.</summary>
    public void TakeAll(string? folder, params string[] sheets)
    {
        foreach (var page in _gallery.Pages)
        {
            if (sheets.Length > 0 && !sheets.Contains(page.Name))
                continue;
            page.NavigateToSelf();
            // One picture is taken while the sheet moves in, and one when it is at rest.
            Run(0.25);
            Save(folder, $"{page.Name} {_screen} moving");
            Run(5);
            Save(folder, $"{page.Name} {_screen}");
        }
    }

    private void Save(string? folder, string name)
    {
        var picture = _context.Render();
        if (folder is not null)
            picture.Save(Path.Combine(folder, $"{name}.png"));
    }

    public void Dispose() => _context.Dispose();

    private void Run(double seconds)
    {
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            _time.Advance(1 / 60d);
            FrameLoop.Step();
        }
    }
}
