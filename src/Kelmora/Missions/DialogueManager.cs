using Kelmora.Bases;

namespace Kelmora.Missions;

/// <summary>Says what there is to say about events and turrets.</summary>
[StandIn]
public class DialogueManager : Component
{
    public virtual void Initialise(World world) { }
    public virtual void NotifyTurretFused(ETurret? turret) { }
    public virtual void NotifyBaseActivated(BaseSegment segment) { }
    public virtual void NotifyBaseReactivated(BaseSegment segment) { }
    public virtual void NotifyBaseDeactivated(BaseSegment segment) { }
    public virtual void NotifyBaseWaveBegin(BaseSegment segment, int level) { }
    public virtual void NotifyBaseWaveEnd(BaseSegment segment, int level, BattleSystem.Results result) { }
}
