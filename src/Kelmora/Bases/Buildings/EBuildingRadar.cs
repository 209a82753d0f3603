using System.Globalization;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>Senses sleepers from afar while it has power, and calls in supplies once a day.</summary>
public sealed class EBuildingRadar : EBuildingLevelable<EBuildingRadar.LevelState>, IEntityWithDynamicText
{
    private const int NoRadar = -1;
    private const float DropRange = 10;
    private const int MostOwed = 16;

    // Supplies fall in the middle of the base, between these shares of its width.
    private const float DropFrom = 0.2f;
    private const float DropTo = 0.8f;

    /// <summary>The template of a supply package.</summary>
    public ESatellite? CacheTemplate;

    private int _radarId = NoRadar;
    private World? _radarWorld;
    private int _supplyDay;
    private readonly List<ESatellite> _caches = [];

    // Packages that were still closed when the game was saved. They fall again after loading.
    private int _owed;

    public record struct LevelState(float Range, int CacheCount);

    /// <summary>True when today's supplies were not dropped yet, neither by this radar nor by one that was sold before.</summary>
    public bool HasSupplyReady => GetDay(Clock.UtcNow) is var today && today != _supplyDay && today != Segment?.StoreContext?.SupplyDay;

    public TimeSpan TimeUntilNextSupply => HasSupplyReady ? TimeSpan.Zero : Clock.UtcNow.Date.AddDays(1) - Clock.UtcNow;

    private static int GetDay(DateTime time) => DateOnly.FromDateTime(time).DayNumber;

    public override void UpdateBuildingState()
    {
        base.UpdateBuildingState();
        RegisterRadar(IsPowered);
    }

    /// <summary>Opens the packages that still lie there, because no other object would save them.</summary>
    public override void DestroySelf()
    {
        Segment?.StoreContext?.SupplyDay = Math.Max(Segment.StoreContext.SupplyDay, _supplyDay);
        foreach (var cache in _caches)
            if (cache.IsAlive())
                cache.BeginOpenRequest().Forget();
        base.DestroySelf();
    }

    /// <summary>Drops the packages of the day.</summary>
    public void ForceSupplyDrop()
    {
        _supplyDay = GetDay(Clock.UtcNow);
        if (CacheTemplate is null || Segment is null || World is null)
            return;
        Drop(Levelable.GetState().CacheCount);
        NotifyWorked();
    }

    private void Drop(int count)
    {
        if (CacheTemplate is null || Segment is not { } segment || World is not { } world)
            return;
        var ground = segment.GetBounds();
        for (var i = 0; i < count; i++)
        {
            var place = new Vector3(
                float.Lerp(ground.XMin, ground.XMax, Chance.Range(DropFrom, DropTo)), segment.Position.Y,
                float.Lerp(ground.YMin, ground.YMax, Chance.Range(DropFrom, DropTo)));
            if (!world.SampleNavPosition(place, out var hit, DropRange))
                continue;
            var cache = MonoEntityExt.Create(CacheTemplate, segment);
            cache.Transform.Position = hit.position;
            cache.RequireAdwatch = false;
            cache.Initialise(default(Vector3));
            cache.BeginCrash();
            _caches.Add(cache);
            // A package between buildings is easily overlooked, so a mark points to it.
            world.InstancedReticle?.Nod(hit.position);
        }
    }

    public void PushDynamicText(DynamicText text)
    {
        var (now, next) = (Levelable.GetState(), Levelable.GetState(Level + 1));
        var stats = string.Create(CultureInfo.InvariantCulture, $"Marks unseen sleepers within {now.Range} m");
        if (HasNextLevel)
            stats += string.Create(CultureInfo.InvariantCulture, $"\n<color=#8af>Level {Level + 2}: {next.Range} m, {next.CacheCount} packages a day</color>");
        text.SetDynamic("Stats", stats);
    }

    /// <summary>Saves whether today's supplies are still due, the level, and the number of closed packages.</summary>
    public override void Serialize(JBScope scope)
    {
        if (!scope.CanReadOrWrite())
            return;
        var isReady = HasSupplyReady;
        scope.Serialize(ref isReady);
        if (scope.IsReading)
            _supplyDay = isReady ? default : GetDay(Play?.CurrentTime ?? Clock.UtcNow);
        base.Serialize(scope);
        _caches.RemoveAll(static cache => !cache.IsAlive() || cache.State > ESatellite.States.Crashed);
        var count = _owed + _caches.Count;
        if (scope.CanReadOrWrite() && scope.SerializeVariant(ref count) && scope.IsReading)
            _owed = Math.Clamp(count, 0, MostOwed);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_owed == 0 || World is not { IsInitialised: true, Play.IsLoaded: true })
            return;
        Drop(_owed);
        _owed = 0;
    }

    protected override void SetLevel(int level)
    {
        base.SetLevel(level);
        RegisterRadar(false);
        RegisterRadar(IsPowered);
    }

    private void RegisterRadar(bool enable)
    {
        if (enable == (_radarId != NoRadar))
            return;
        if (_radarId != NoRadar)
            _radarWorld?.ZombieIndicators?.RemoveRadar(_radarId);
        _radarId = NoRadar;
        _radarWorld = World;
        if (enable && World?.ZombieIndicators is { } indicators)
            _radarId = indicators.CreateRadar(Position.XZ(), Levelable.GetState().Range, revealInLOS: false);
    }
}
