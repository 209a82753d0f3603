using Kelmora.Foundation;
using Kelmora.Zombies;

namespace Kelmora.Bases;

// What becomes of a beacon that was struck while no wave was called. Its base keeps its light: whoever wore the beacon down
// has what he came for and goes, and its people put it up again.
public partial class EBaseActivator
{
    internal const float QuietSeconds = 10;
    private const float CrowdRange = 24;
    private const float AmongHouses = 11;

    /// <summary>Somebody is at it, or was a moment ago; or still stands among its houses while it is put up again.</summary>
    public bool IsUnderAttack => Construction.TimeSinceBlow < QuietSeconds || Construction.TimeSinceBlow < float.MaxValue
        && World?.ZombieMapSystem is { } map && map.GetNearestZombieId(Position, AmongHouses) != ZSystem.InvalidZombieId;

    /// <summary>It was struck down, and is not whole again: there is nothing left to save.</summary>
    public bool HasFallen { get; private set; }

    /// <summary>Nothing feeds it yet, and it gives no light. Whoever raised it finds it again as he left it.</summary>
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
        // While it is put up again it may be struck down many times: that is no news.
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
