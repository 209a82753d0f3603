namespace Kelmora.Hud;

/// <summary>A stick on the screen.</summary>
[StandIn]
public class UIJoystick : Component
{
    /// <summary>Where it points, and how far it is pushed.</summary>
    [NotAuthored] public Vector2 Value;
}
