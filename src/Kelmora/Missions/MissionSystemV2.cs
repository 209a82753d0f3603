using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Missions;

/// <summary>Runs the missions.</summary>
[StandIn]
public class MissionSystemV2 : SystemBase, ISerializable
{
    public virtual void BeginStartingMissions() { }
    public virtual void BeginUnload() { }

    /// <summary>The first one whose object has the name.</summary>
    public virtual MissionV2? FindMission(string name) => null;

    public virtual bool GetIsMissionComplete(MissionV2 mission) => false;
    public virtual bool GetIsMissionActive(MissionV2 mission) => false;
    public virtual bool GetIsMissionDependenciesSatisfied(MissionV2 mission) => false;

    /// <summary>Gives its place among the running ones, or -1.</summary>
    public virtual int BeginMission(MissionV2 mission, MissionInstanceV2.MissionStates state) => -1;

    /// <summary>The player has left the first beach.</summary>
    public virtual bool GetHasStartedExploring() => true;

    public virtual bool GetHasClaimableMissions() => false;
    public virtual void NotifyTurretFused(ETurret? turret) { }
    public virtual void Serialize(JBScope scope) { }
}
