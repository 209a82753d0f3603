/*
 * Runs the gallery in a real window until it is closed. The window comes first because the
 * graphics device gets its OpenGL functions through it, then the renderer, the hooks of the frame
 * loop and the scene. At the end the scenes are cleared before the renderer and the window are
 * disposed.
 */
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>Opens the gallery in a window: <c>dotnet run --project tests/Kelmora.Engine.Tests gallery</c>.</summary>
internal static class GalleryWindow
{
    public static void Open()
    {
        using var window = GameWindow.Open("Gallery", 1600, 900);
        window.Show(1, 1);
        InputState.Device = window.Input;
        GraphicsDevice.Current = GraphicsDevice.OpenGL(GameWindow.GetProcAddress);
        using var renderer = new SceneRenderer();
        FrameLoop.ReadInput = () =>
        {
            window.ReadEvents();
            window.Input.BeginFrame();
        };
        FrameLoop.Draw = () =>
        {
            renderer.Render();
            window.Present();
        };
        var root = GalleryPage.Build(out _);
        // The canvas is built without any pointer handling, so the window adds it here.
        root.Add<PointerSystem>();
        Scenes.Create("Gallery").Add(root);
        while (!window.IsClosing)
            FrameLoop.Run();
        Scenes.Clear();
    }
}
