using Kelmora.Content;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Sound;

namespace Kelmora.Desktop;

/// <summary>The game in a window, from its first scene until the player leaves.</summary>
public sealed class DesktopGame : IDisposable
{
    // How long a minimised window waits before it checks whether it was restored.
    private const int MinimisedWaitMilliseconds = 100;

    private readonly SceneRenderer _renderer;
    private TaskCompletionSource<Picture>? _picture;
    private bool _isInFrame;

    /// <exception cref="GraphicsUnavailableException">Thrown when this machine can't show the game.</exception>
    public DesktopGame(int width = 1600, int height = 900, bool isHidden = false)
    {
        MainThread.Enter();
        Window = GameWindow.Open("Kelmora", width, height);
        // In a smaller window, texts would be unreadable.
        if (!isHidden)
            Window.Show(960, 540);
        Window.FocusChanged += FrameLoop.TellFocus;
        Window.FocusChanged += static focused => { if (focused) Audio.ReopenSpeakers(); };
        Window.Resizing += RunWhileResizing;
        InputState.Device = Window.Input;
        GraphicsDevice.Current = GraphicsDevice.OpenGL(GameWindow.GetProcAddress);
        Audio.OpenSpeakers();
        _renderer = AuthoredWorld.Renderer.Create();
        FrameLoop.ReadInput = Window.Input.BeginFrame;
        FrameLoop.Draw = Draw;

        Application.Begin();
        Application.MessageBox = GameWindow.ShowMessage;
        AuthoredWorld.Register();
        Scenes.ReplaceAll(AuthoredWorld.FirstScene);
    }

    public GameWindow Window { get; }

    /// <summary>Runs one frame. Returns false when it was the last one.</summary>
    public bool Run()
    {
        if (Window.IsMinimised)
            Window.Wait(MinimisedWaitMilliseconds);
        // This comes before the frame, because the call can last for the time of many frames while the player drags an
        // edge.
        Window.ReadEvents();
        Audio.Device.IsPaused = Window.IsMinimised;
        if (!Window.IsMinimised)
            RunFrame(FrameLoop.Run);
        return !Window.IsClosing && !Application.IsQuitting;
    }

    /// <summary>A picture of the next frame. The task completes when that is drawn.</summary>
    public Task<Picture> TakePicture() => (_picture ??= new TaskCompletionSource<Picture>()).Task;

    public void Dispose()
    {
        FrameLoop.TellQuit();
        Scenes.Clear();
        Assets.Clear();
        FrameLoop.ReadInput = FrameLoop.Draw = null;
        Application.MessageBox = null;
        Audio.Close();
        InputState.Device = new InputDevice();
        _renderer.Dispose();
        GraphicsDevice.Current.Dispose();
        GraphicsDevice.Current = new HeadlessDevice();
        Window.Dispose();
    }

    private void RunWhileResizing()
    {
        if (!_isInFrame)
            RunFrame(FrameLoop.Step);
    }

    private void RunFrame(Action frame)
    {
        _isInFrame = true;
        frame();
        _isInFrame = false;
    }

    private void Draw()
    {
        _renderer.Render();
        if (_picture is { } wanted)
        {
            _picture = null;
            wanted.SetResult(Window.TakePicture());
        }
        Window.Present();
    }
}
