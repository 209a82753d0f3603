using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Missions;

/// <summary>Runs the missions.</summary>
[StandIn]
public class MissionSystemV2 : SystemBase, ISerializable
{
    public virtual void BeginStartingMissions() { }
    public virtual void BeginUnload() { }
    public virtual void NotifyTurretFused(ETurret? turret) { }
    public virtual void Serialize(JBScope scope) { }
}
