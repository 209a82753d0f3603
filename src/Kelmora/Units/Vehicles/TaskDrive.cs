using Kelmora.Engine.Devices;
using Kelmora.Input;

namespace Kelmora.Units;

/// <summary>Steers a vehicle by the keys that else move the view, as long as no panel has sticks for it.</summary>
[StandIn]
public sealed class TaskDrive : Task
{
    public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
    {
        var stick = InputState.Device.IsTextInputActive ? default : new Vector2(InputState.Axis("Horizontal"), InputState.Axis("Vertical"));
        if (stick == default || CameraManager.FindMainCamera() is not { } camera)
        {
            target.ClearLocation();
            return;
        }
        var forward = (camera.Transform.Forward with { Y = 0 }).Unit();
        var right = new Vector3(forward.Z, 0, -forward.X);
        target.SetLocation(source.Position + right * stick.X + forward * stick.Y);
    }
}
