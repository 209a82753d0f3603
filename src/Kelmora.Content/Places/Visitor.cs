/*
 * Orbits its transform around Focus: each frame, input changes Yaw, Pitch, Distance and Focus,
 * from which the transform's rotation and position are then set anew.
 */
using Kelmora.Engine.Devices;

namespace Kelmora.Content.Places;

/// <summary>Lets the player look around: arrows or WASD move, the wheel comes closer, dragging turns.</summary>
public sealed class Visitor : Component
{
    private const float PanSpeed = 0.6f;
    private const float DegreesPerInch = 30;

    public Vector3 Focus = new(2, 3, 1);
    public float Distance = 50;
    public float Yaw = -28;
    public float Pitch = 30;

    private Vector2 _lastPointer;

    protected override void OnFrame()
    {
        var pointer = InputState.MousePosition;
        if (InputState.IsHeld(MouseButton.Left) && !InputState.WentDown(MouseButton.Left))
        {
            // At 96 dots per inch, a drag of 96 dots turns by 30 degrees.
            var turn = (pointer - _lastPointer) * DegreesPerInch / InputState.DotsPerInch;
            Yaw += turn.X;
            Pitch = Math.Clamp(Pitch - turn.Y, 12, 80);
        }
        _lastPointer = pointer;

        Distance = Math.Clamp(Distance * MathF.Pow(0.9f, InputState.Wheel.Y), 14, 90);
        var push = new Vector3(InputState.Axis("Horizontal"), 0, InputState.Axis("Vertical"));
        // Only yaw turns the push, so Focus keeps its height; at distance 50, a full push moves it
        // 30 units a second.
        Focus += Turn.Euler(0, Yaw, 0).Rotate(push) * (Distance * PanSpeed * Clock.FrameTime);

        Transform.Rotation = Turn.Euler(Pitch, Yaw, 0);
        // Forward follows from the rotation, so that must be set first.
        Transform.Position = Focus - Transform.Forward * Distance;
    }
}
