using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora.Missions;

/// <summary>
/// A mission that comes again and again: a drop with something useful comes down somewhere in the land, and is there for a few
/// minutes. It begins by itself, so it must not be activated like others.
/// </summary>
public partial class MissionSupplyDrop : MissionV2
{
    private const float ShortestDelay = 5;
    private const float LongestDelay = 10;
    private const int ShortestStay = 5;
    private const int LongestStay = 10;

    private static readonly TimeSpan RetryDelay = TimeSpan.FromSeconds(30);

    /// <summary>The template of the drop.</summary>
    public EActivatablePickup? SupplyDropTemplate;

    /// <summary>The places where a drop may come down.</summary>
    public TransformCollectionList? SupplySpawnPoints;

    /// <summary>What may be in a drop, the most important first.</summary>
    public StoreItem[] RewardItems = [];

    /// <summary>No drop comes down while something more important than this is shown.</summary>
    public BusyReference? RequiredBusy;

    /// <summary>How important a drop is itself, for as long as one is there.</summary>
    public BusyReference? SustainedBusy;

    private readonly List<SupplyInstance> _instances = [];
    private SupplyInstance? _nextDrop;
    private Busy _busy;

    /// <summary>Always false: the squad fetches the drop in passing, whatever mission it is on.</summary>
    public override bool NeedsSquad => false;

    /// <summary>Returns the drop that is due. Without one, the new instance only serves to pay a reward that is still owed.</summary>
    public override MissionInstanceV2 CreateInstance()
    {
        if (_nextDrop is not { } drop)
            return new SupplyInstance(this);
        _nextDrop = null;
        // The drop has to be there before the script starts, which asks for it in its first step.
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
