using Kelmora.Missions;
using Kelmora.Rendering;

namespace Kelmora.Content.Missions;

/// <summary>Something that comes down, or bangs, each time the script of a mission activates it.</summary>
internal sealed class MissionImpact(ImpactEffect effect) : ActivatableEntity
{
    public override void NotifyActivatedChanged(bool activated, bool isUserAction)
    {
        if (activated && isUserAction)
            effect.InvokeAt(Position, 1);
    }
}
