/*
 * Provides a per-frame hook that does nothing until a subclass overrides it.
 */
namespace Kelmora.Zombies;

/// <summary>Draws the horde.</summary>
[StandIn]
public class ZVisualsSystem : SystemBase, ISystemPresetable
{
    public virtual void Present(in WorldTime time) { }
}
