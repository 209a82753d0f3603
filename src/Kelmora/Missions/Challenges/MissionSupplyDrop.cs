using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Missions;

/// <summary>
/// A mission that comes again and again: something useful comes down somewhere in the land, and is there for a few minutes. It
/// begins by itself, so it is not to be activated like others.
/// </summary>
public partial class MissionSupplyDrop : MissionV2
{
    private const float ShortestDelay = 5;
    private const float LongestDelay = 10;
    private const int ShortestStay = 5;
    private const int LongestStay = 10;

    private static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(30);

    /// <summary>What comes down.</summary>
    public EActivatablePickup? SupplyDropTemplate;

    /// <summary>Where it may do so.</summary>
    public TransformCollectionList? SupplySpawnPoints;

    /// <summary>What may be in it, the best first.</summary>
    public StoreItem[] RewardItems = [];

    /// <summary>None comes down while something more important is shown.</summary>
    public BusyReference? RequiredBusy;

    /// <summary>How important it is itself, for as long as one is there.</summary>
    public BusyReference? SustainedBusy;

    private readonly List<SupplyInstance> _instances = [];
    private SupplyInstance? _nextDrop;
    private Busy _busy;

    /// <summary>It is fetched in passing, by whoever is on another mission.</summary>
    public override bool NeedsSquad => false;

    /// <summary>Gives out the drop that is due. Without one it is made only to pay what is still owed.</summary>
    public override MissionInstanceV2 CreateInstance()
    {
        if (_nextDrop is not { } drop)
            return new SupplyInstance(this);
        _nextDrop = null;
        // Its script asks for it in its first step.
        drop.RegisterActivation(true);
        return drop;
    }

    public override void RegisterInstance(MissionInstanceV2 instance, bool enable)
    {
        if (instance is not SupplyInstance drop)
        {
            Log.Error("Invalid instance!", this);
            return;
        }
        if (enable && drop.GetIsComplete())
            return;
        _instances.AddRemove(drop, enable);
        drop.RegisterActivation(enable);
        if (_instances.Count == 0)
            _busy.Dispose();
        else if (!_busy.IsValid && SustainedBusy is not null)
            _busy = SustainedBusy.CreateBusy();
    }

    protected override void OnFrame()
    {
        if (System is not { } system)
            return;
        if (_nextDrop is null && _instances.Count == 0)
            ScheduleNextSupplyDrop();
        var passed = TimeSpan.FromSeconds(Clock.FrameTime);
        if (_nextDrop is { } next)
        {
            next.Timer -= passed;
            if (next.HasBegan && (RequiredBusy is { IsReady: false } || !system.GetIsMissionDependenciesSatisfied(this)))
                next.Timer = next.ExpireDuration + RetryDelay;
            if (next.HasBegan)
                system.BeginMission(this, MissionInstanceV2.MissionStates.Condition);
        }
        SupplyInstance? expired = null;
        foreach (var drop in _instances)
        {
            if (!drop.GetIsComplete())
                drop.Timer -= passed;
            if (drop.Timer < TimeSpan.Zero)
                expired ??= drop;
        }
        system.EndMission(expired);
    }

    protected override void OnDestroy() => _busy.Dispose();

    private void ScheduleNextSupplyDrop()
    {
        Forget();
        var stay = TimeSpan.FromMinutes(Chance.Range(ShortestStay, LongestStay + 1));
        _nextDrop = new SupplyInstance(this) { Timer = TimeSpan.FromMinutes(Chance.Range(ShortestDelay, LongestDelay)) + stay, ExpireDuration = stay };
    }
}
