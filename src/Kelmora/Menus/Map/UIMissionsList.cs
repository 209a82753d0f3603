namespace Kelmora.Menus;

/// <summary>The missions that run, and what is to be done for them.</summary>
[StandIn]
public class UIMissionsList : Component
{
    public virtual bool HasValidItems() => false;

    /// <summary>Hides the list, or shows it again.</summary>
    public virtual void RegisterDisable(bool disable) => SceneObject.Active = !disable;
}
