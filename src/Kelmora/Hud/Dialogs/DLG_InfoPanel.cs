namespace Kelmora.Hud;

/// <summary>Tells what a thing is.</summary>
[StandIn]
public class DLG_InfoPanel : DLG_MessageIcon
{
    public virtual void InitialiseAndShow(object item, string? nameFormat) { }
}
