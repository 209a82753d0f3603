namespace Kelmora.Hud;

/// <summary>One stick to walk, one to aim and fire.</summary>
[StandIn]
public class UITwinStick : UIPlayComponent
{
    public TaskTwinStick RequireTask() => TaskTwinStick.Instance;
}
