using Kelmora.Foundation;
using Kelmora.Zombies;

namespace Kelmora.Bases;

// What becomes of a beacon that was struck while no wave was called. Its base keeps its light: whoever wore the beacon down
// has what he came for and goes, and the people who live there put it up again as soon as it is quiet.
public partial class EBaseActivator : ISystemUpdatable
{
    private const float QuietSeconds = 10;
    private const float PointInterval = 1;
    private const float CrowdRange = 24;
    private const float AmongHouses = 11;

    private TimedEvent _lastBlow;
    private bool _isMending;

    /// <summary>Somebody is at it, or was a moment ago; or still stands among its houses while it is put up again.</summary>
    public bool IsUnderAttack => _lastBlow.IsSet && (_lastBlow.TimeSinceEvent < QuietSeconds
        || World?.ZombieMapSystem is { } map && map.GetNearestZombieId(Position, AmongHouses) != ZSystem.InvalidZombieId);

    /// <summary>It was struck down, and is not whole again: there is nothing left to save.</summary>
    public bool HasFallen { get; private set; }

    /// <summary>Nothing feeds it yet, and it gives no light. Whoever raised it finds it again as he left it.</summary>
    private bool IsUnfed => Segment is { Mode: BaseSegment.Modes.Triggered };

    private bool IsInBattle => Segment is { IsInBattle: true };

    public void Step(in WorldTime time)
    {
        if (!Construction.RequiresConstruction || Segment is not { IsPowered: true })
            SetMending(false);
        else if (!IsInBattle && _lastBlow.TimeSinceEvent > QuietSeconds && time.GetTicks(PointInterval, 0) is > 0 and var points)
            Construction.DeltaBuildPoints(points);
    }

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
        // Whole again, after a wave at once, it is no longer called attacked.
        if (Construction.BuildPoints >= Construction.TotalBuildPoints)
        {
            _lastBlow.Clear();
            if (HasFallen && Segment is not null)
                World?.Play?.DialogueManager?.NotifyBaseReactivated(Segment);
            HasFallen = false;
        }
        if (args is not { Type: StructureConstruction.BPChangedArgs.Types.Delta, Value: < 0 })
            return;
        _lastBlow.Set();
        SetMending(true);
        if (Construction.BuildPoints > 0 || IsInBattle)
            return;
        HasFallen = true;
        if (stood && Segment is not null)
        {
            Game.Instance?.PlayUI?.ShowBeaconDown(Segment);
            World?.Play?.DialogueManager?.NotifyBaseDeactivated(Segment);
        }
        SendCrowdHome();
    }

    public override void RegisterSelf(bool enable)
    {
        if (!enable)
            SetMending(false);
        base.RegisterSelf(enable);
    }

    private void SetMending(bool enable)
    {
        if (enable == _isMending || World is null)
            return;
        _isMending = enable;
        World.RegisterUpdatable(this, enable);
    }

    private void SendCrowdHome()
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
