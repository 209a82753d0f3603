using Kelmora.Bases;
using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>
/// Is activated once all hostile turrets of a base are silent. Until then, its position is that of the next one.
/// </summary>
internal sealed class FreedBase(BaseSegment segment) : Component, IActivatable, IEntityPosition
{
    public bool IsActivated => !segment.IsHostile;
    public Vector3 Position => (segment.Structures.Find(static structure => structure is ETurret { IsHostile: true }) ?? segment.Activators[0]).Position;

    public void SetActivated(bool activated) { }
    public void RegisterListener(IActivatableListener listener, bool enable) { }
}
