using Kelmora.Missions;

namespace Kelmora.Menus;

/// <summary>The row of one mission.</summary>
[StandIn]
public class UIMissionsMissionItem : Component
{
    public virtual MissionInstanceV2? Item { get; protected set; }

    public virtual void Initialise(MissionInstanceV2? item) => Item = item;
}
