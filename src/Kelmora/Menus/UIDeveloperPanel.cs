/*
 * Leaves it to subclasses how the developers' switches are turned on or off.
 */
namespace Kelmora.Menus;

/// <summary>The developers' switches.</summary>
[StandIn]
public abstract class UIDeveloperPanel : Component
{
    public abstract void SetActive(bool active);
}
