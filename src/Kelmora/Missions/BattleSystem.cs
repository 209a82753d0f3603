namespace Kelmora.Missions;

/// <summary>Runs the wave battles.</summary>
public class BattleSystem : SystemBase
{
    public virtual int CountBattlesWithNoResult() => 0;
}
