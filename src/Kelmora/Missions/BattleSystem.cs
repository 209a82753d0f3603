namespace Kelmora.Missions;

/// <summary>Runs the wave battles.</summary>
[StandIn]
public class BattleSystem : SystemBase
{
    public virtual int CountBattlesWithNoResult() => 0;
}
