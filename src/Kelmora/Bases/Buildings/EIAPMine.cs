using Kelmora.Foundation;
using Kelmora.Menus;
using Kelmora.Missions;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A mine that starts to work when its permit has been bought, and lays out things to pick up each day.</summary>
public sealed class EIAPMine : EBuildingStoreInteract, ISystemUpdatable, IEntityWithStoreHeroItem, IActivatableListener, IEntityIncome
{
    private const int DailyPickups = 3;
    private const int Draws = 10;
    private const double SecondsToTell = 2;

    /// <summary>
    /// The longest time that is paid for at once, in seconds: a clock set forward must not bring gems by the thousand.
    /// </summary>
    private const float MostSeconds = 31 * 24 * 3_600;

    public EResourcePickup[] ResourceTemplates = [];
    public TransformCollection? SpawnPoints;

    /// <summary>The permit that starts the mine.</summary>
    public StoreItem? UnlockItem;

    /// <summary>The item that the panel shows first.</summary>
    public StoreItem? HeroItem;

    public MissionV2? CollectMission;

    /// <summary>What one tick pays, for each level.</summary>
    public ResourceSet IncomePerTick;

    /// <summary>Ticks per second.</summary>
    public float TickRate = 0.5f;

    public Transform? IncomePivot;

    private readonly List<SpawnInstance> _spawnedItems = [];
    private World? _steppedBy;

    public record struct SpawnInstance(int SpawnPointId, EResourcePickup Instance);

    public int SpawnedCount => _spawnedItems.Count;
    public StoreItemPair StoreHeroItem => new(StoreContext, HeroItem);

    public ResourceSet GetIncomePerMinute() => IncomePerTick * (int)(TickRate * Level * TimeSpan.SecondsPerMinute);

    public override void RegisterSelf(bool enable)
    {
        if (!enable)
        {
            _steppedBy?.RegisterCoarseUpdatable(this, false);
            _steppedBy = null;
        }
        base.RegisterSelf(enable);
        if (enable)
            (_steppedBy = World)?.RegisterCoarseUpdatable(this, true);
    }

    public void Step(in WorldTime time)
    {
        if (time.Time0 == TimeSpan.Zero || time.Time0.Days != time.Time1.Days)
            BeginDay();
        if (Level >= 1)
            Pay(time);
        else if (UnlockItem is not null && StoreContext is { } store && UnlockItem.GetIsPurchased(store, 0))
            ForceLevelUp();
        PruneSpawnedList();
    }

    /// <summary>Lays out pickups until there are that many, or no free place is found. True when it laid out any.</summary>
    public bool RequireSpawned(int count)
    {
        var isAny = false;
        while (_spawnedItems.Count < count && ResourceTemplates.Length > 0 && FindUnusedSpawnId() is >= 0 and var point)
        {
            SpawnItemAt(point, ResourceTemplates[Chance.Range(0, ResourceTemplates.Length)]);
            isAny = true;
        }
        return isAny;
    }

    /// <summary>Saves the level, then the place and the kind of each pickup that lies there today.</summary>
    public override void Serialize(JBScope scope)
    {
        base.Serialize(scope);
        if (!scope.CanReadOrWrite())
            return;
        PruneSpawnedList();
        if (scope.IsReading)
            ClearSpawned();
        var count = _spawnedItems.Count;
        scope.SerializeVariant(ref count);
        for (var i = 0; i < count && scope.CanReadOrWrite(); i++)
        {
            var (point, kind) = scope.IsWriting ? (_spawnedItems[i].SpawnPointId, GetKind(_spawnedItems[i].Instance)) : (0, 0);
            scope.SerializeVariant(ref point);
            scope.SerializeVariant(ref kind);
            if (scope.IsReading && point >= 0 && point < SpawnPoints?.Count && kind >= 0 && kind < ResourceTemplates.Length)
                SpawnItemAt(point, ResourceTemplates[kind]);
        }
    }

    void IActivatableListener.NotifyActivated(IActivatable activatable) { }
    void IActivatableListener.NotifyActivatedChanged(IActivatable activatable, bool activated) { }

    private void BeginDay()
    {
        RequireSpawned(DailyPickups);
        if (CollectMission is not null && World?.MissionSystemV2 is { } missions && !missions.GetIsMissionActive(CollectMission)
            && missions.GetIsMissionDependenciesSatisfied(CollectMission))
            missions.BeginMission(CollectMission, MissionInstanceV2.MissionStates.Condition);
    }

    private void Pay(in WorldTime time)
    {
        var ticks = time.LimitDelta(MostSeconds).GetTicks(1 / TickRate, 0) * Level;
        if (ticks <= 0 || IncomePerTick.IsNone || Play is not { } play)
            return;
        var income = play.ModifyIncome(IncomePerTick * ticks, enableJitter: true);
        play.Deliver(income);
        World!.Effects?.CreateIncomeDisplay((IncomePivot ?? Transform).Position, income);
        NotifyWorked();
        if (time.IsBackground)
            TellLater(income).Forget();
    }

    /// <summary>
    /// Tells the player what the mine earned while he was away. The mine belongs to no base, so no other notice includes this.
    /// </summary>
    private async System.Threading.Tasks.ValueTask TellLater(ResourceSet income)
    {
        if (Game.Instance is not { PlayUIRef: { } reference } || await reference is not { } hud)
            return;
        // The notice of what the bases earned comes first.
        for (var begin = Clock.UnscaledNow; hud.IsAlive() && Clock.UnscaledNow - begin < SecondsToTell; await NextFrame.Awaited)
            if (!hud.IsLive || hud.IsCovered)
                begin = Clock.UnscaledNow;
        if (hud.IsAlive() && this.IsAlive())
            hud.ShowNotice(Name, $"{income} while you were away, paid already.", Type?.Icon);
    }

    private int FindUnusedSpawnId()
    {
        if (SpawnPoints is not { Count: > 0 and var count })
            return -1;
        for (var i = 0; i < Draws; i++)
        {
            var point = Chance.Range(0, count);
            if (!_spawnedItems.Exists(item => item.SpawnPointId == point))
                return point;
        }
        return -1;
    }

    private int GetKind(EResourcePickup pickup) => Array.FindIndex(ResourceTemplates, template => template.Resource == pickup.Resource);

    private void SpawnItemAt(int point, EResourcePickup template)
    {
        var pickup = MonoEntityExt.CreateUncontainedDisabled(template, ((Component)Container!).Transform);
        SpawnPoints!.ApplyToTransform(point, pickup.Transform);
        pickup.SceneObject.Active = true;
        pickup.SetContainer(Container);
        _spawnedItems.Add(new(point, pickup));
        pickup.RegisterListener(this, true);
    }

    /// <summary>Removes the pickups that lie there, because a save that is read into a running world replaces them.</summary>
    private void ClearSpawned()
    {
        foreach (var (_, pickup) in _spawnedItems)
        {
            pickup.RegisterListener(this, false);
            pickup.DestroySelf();
        }
        _spawnedItems.Clear();
    }

    /// <summary>Forgets pickups that were collected.</summary>
    private void PruneSpawnedList()
    {
        for (var i = _spawnedItems.Count - 1; i >= 0; i--)
        {
            var pickup = _spawnedItems[i].Instance;
            if (pickup.IsAlive() && pickup.IsRegistered && !pickup.IsActivated)
                continue;
            _spawnedItems.RemoveAt(i);
            if (pickup.IsAlive())
                pickup.RegisterListener(this, false);
        }
    }
}
