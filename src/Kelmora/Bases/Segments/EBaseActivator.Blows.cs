using Kelmora.Foundation;
using Kelmora.Zombies;

namespace Kelmora.Bases;

// How a beacon behaves when sleepers strike it outside of a wave. Its base keeps its light: sleepers that have struck the beacon
// down go away, and a base with a turret repairs it.
public partial class EBaseActivator
{
    internal const float QuietSeconds = 10;
    private const float CrowdRange = 24;
    private const float AmongHouses = 11;

    /// <summary>
    /// True while the beacon is being struck, for some seconds after, and while sleepers are near before it is repaired.
    /// </summary>
    public bool IsUnderAttack => Construction.TimeSinceBlow < QuietSeconds || Construction.TimeSinceBlow < float.MaxValue
        && World?.ZombieMapSystem is { } map && map.GetNearestZombieId(Position, AmongHouses) != ZSystem.InvalidZombieId;

    /// <summary>True from the time the beacon is struck down until it is whole again.</summary>
    public bool HasFallen { get; private set; }

    /// <summary>True while the beacon has no power source. It gives no light and can't be damaged.</summary>
    private bool IsUnfed => Segment is { Mode: BaseSegment.Modes.Triggered };

    private bool IsInBattle => Segment is { IsInBattle: true };

    public void IssueDamage(in DamageEvent damage)
    {
        if (!IsUnfed)
            Construction.DeltaBuildPoints(-damage.Damage);
    }

    public override void TakeDamage(int amount, int zombieIndex)
    {
        if (IsUnfed)
            SendCrowdHome();
        else
            base.TakeDamage(amount, zombieIndex);
    }

    protected override void NotifyBuildPointsChanged(StructureConstruction.BPChangedArgs args)
    {
        // The beacon can be struck down many times while it is repaired. The player is told only of the first time.
        var stood = Construction.IsComplete;
        base.NotifyBuildPointsChanged(args);
        if (Construction.BuildPoints >= Construction.TotalBuildPoints)
        {
            if (HasFallen && Segment is not null)
                World?.Play?.DialogueManager?.NotifyBaseReactivated(Segment);
            HasFallen = false;
        }
        if (args is not { Type: StructureConstruction.BPChangedArgs.Types.Delta, Value: < 0 } || Construction.BuildPoints > 0 || IsInBattle)
            return;
        HasFallen = true;
        if (stood && Segment is not null)
        {
            Game.Instance?.PlayUI?.ShowBeaconDown(Segment);
            World?.Play?.DialogueManager?.NotifyBaseDeactivated(Segment);
        }
        SendCrowdHome();
    }

    /// <summary>Sends all sleepers around the beacon back into the ground.</summary>
    internal void SendCrowdHome()
    {
        if (World is not { ZombieSystem: { } zombies, ZombieMapSystem: { } map, BattleSystem.FinalBehaviour: { } home })
            return;
        using var crowd = new StaticList<int>();
        foreach (var index in map.GetZombiesInRangeIterator(Position, CrowdRange))
            if (!zombies.IsDead(index))
                crowd.Items.Add(index);
        foreach (var index in crowd)
            zombies.SetBehaviour(index, home.BehaviourId);
    }
}
