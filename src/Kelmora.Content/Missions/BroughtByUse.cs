using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>Something that is there once a thing was used. It comes at the very moment in which what it replaces goes.</summary>
internal sealed class BroughtByUse(SceneObject what) : IActivatableListener
{
    public void NotifyActivated(IActivatable activatable) { }
    public void NotifyActivatedChanged(IActivatable activatable, bool activated) => what.Active = activated;
}
