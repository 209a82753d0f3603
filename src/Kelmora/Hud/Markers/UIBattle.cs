using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>The wave that is fought, and how many are left.</summary>
[StandIn]
public class UIBattle : UIPlayComponent
{
    public virtual void Begin(BattleSystem.Instance battle) { }
    public virtual void End(BattleSystem.Instance battle) { }
}
