using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Input;

namespace Kelmora.Tests.Input;

/// <summary>A screen with an interaction surface, and an input device that a test moves.</summary>
public class HandsWorld : TestWorld
{
    private readonly InputDevice _before = InputState.Device;

    public HandsWorld(int width = 1000, int height = 600)
    {
        InputState.Device = Device;
        Device.Resize(width, height);
        FrameLoop.ReadInput = Device.BeginFrame;
        Root = RectObjects.NewRect("Canvas");
        Root.Add<Canvas>();
        Root.Add<EventSystem>();
        Surface = Root.AddRect<UXInteractionSurface>("Surface");
        Surface.RectTransform.Fill();
        Scene.Add(Root);
        Step();
    }

    public InputDevice Device { get; } = new();
    public SceneObject Root { get; }
    public UXInteractionSurface Surface { get; }

    public void MoveTo(float x, float y)
    {
        Device.MoveMouse(new(x, y));
        Step();
    }

    public override void Dispose()
    {
        FrameLoop.ReadInput = null;
        InputState.Device = _before;
        base.Dispose();
    }
}
