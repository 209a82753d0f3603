using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>
/// Shows an object as soon as a thing was used, in the same moment in which the object that it replaces disappears.
/// </summary>
internal sealed class BroughtByUse(SceneObject what) : IActivatableListener
{
    public void NotifyActivated(IActivatable activatable) { }
    public void NotifyActivatedChanged(IActivatable activatable, bool activated) => what.Active = activated;
}
