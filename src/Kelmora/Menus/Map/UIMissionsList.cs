namespace Kelmora.Menus;

/// <summary>The missions that run, and what is to be done for them.</summary>
[StandIn]
public class UIMissionsList : Component
{
    public virtual bool HasValidItems() => false;
}
