namespace Kelmora.Hud;

/// <summary>A hint beside a control.</summary>
[StandIn]
public class UIToolAlert : Component
{
    public virtual void Begin(string message, Transform item) { }
    public virtual void CancelFor(Transform item) { }
}
