using Kelmora.Missions;
using Kelmora.Rendering;

namespace Kelmora.Content.Missions;

/// <summary>Something that comes down, or bangs, each time the script of a mission activates it.</summary>
internal sealed class MissionImpact(ImpactEffect effect) : Component, IActivatable
{
    public bool IsActivated => false;

    public void SetActivated(bool activated)
    {
        if (activated)
            effect.InvokeAt(Transform.Position, 1);
    }

    public void RegisterListener(IActivatableListener listener, bool enable) { }
}
