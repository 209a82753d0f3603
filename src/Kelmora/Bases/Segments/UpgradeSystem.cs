using Kelmora.Foundation;

namespace Kelmora.Bases;

/// <summary>Runs upgrades that take world time, which also passes while the game is closed.</summary>
public sealed class UpgradeSystem : SystemBase, ISerializable
{
    private static readonly TimeSpan LongestStep = TimeSpan.FromMinutes(2);

    private readonly Dictionary<UpgradeItem, UpgradeInstance> _running = [];

    /// <summary>One upgrade of one object.</summary>
    public readonly record struct UpgradeItem(IEntityUpgradable? Upgradable, int ItemId)
    {
        public static UpgradeItem Invalid => default;
        public float UpgradeDuration => Upgradable?.GetDuration(ItemId) ?? 0;
    }

    /// <param name="BeginTime">The start, in the time of the world.</param>
    public readonly record struct UpgradeInstance(TimeSpan BeginTime);

    /// <summary>The seconds that have passed, and those that the upgrade takes.</summary>
    public readonly record struct UpgradeProgress(float Timer, float Duration)
    {
        public static UpgradeProgress Invalid => new(-1, -1);
        public float Remaining => Duration - Timer;
        public bool IsValid => Duration >= 0;
        public float Progress => Timer / Duration;
    }

    /// <summary>Begins an upgrade, and returns it; the invalid item when the same upgrade runs already.</summary>
    public UpgradeItem BeginUpgrade(IEntityUpgradable upgradable, int itemId)
    {
        var item = new UpgradeItem(upgradable, itemId);
        return BeginUpgrade(item) ? item : UpgradeItem.Invalid;
    }

    public bool BeginUpgrade(UpgradeItem item)
    {
        if (item.Upgradable is null || !_running.TryAdd(item, new(World!.WorldTime.Time1)))
            return false;
        item.Upgradable.RegisterUpgrade(item.ItemId, true);
        return true;
    }

    public bool IsUpgrading(IEntityUpgradable upgradable, int itemId) => IsUpgrading(new(upgradable, itemId));
    public bool IsUpgrading(UpgradeItem item) => _running.ContainsKey(item);

    public UpgradeProgress GetUpgradeProgress(IEntityUpgradable upgradable, int itemId) => GetUpgradeProgress(new(upgradable, itemId));

    public UpgradeProgress GetUpgradeProgress(UpgradeItem item) => _running.TryGetValue(item, out var running)
        ? new((float)(World!.WorldTime.Time1 - running.BeginTime).TotalSeconds, item.UpgradeDuration)
        : UpgradeProgress.Invalid;

    /// <summary>Does nothing: each step checks all running upgrades.</summary>
    public void SetUpdateRequired(bool enable) { }

    /// <summary>
    /// Saves the bases that are being upgraded and the second in which each upgrade began. An empty id ends the list.
    /// </summary>
    public void Serialize(JBScope scope)
    {
        var id = "";
        if (scope.IsWriting)
        {
            foreach (var (item, running) in _running)
            {
                if (item.Upgradable is not IFileId { FileId: var own } || !FileIdExt.IsValidId(own))
                    continue;
                var (level, began) = (item.ItemId, (uint)running.BeginTime.TotalSeconds);
                scope.SerializeB128(ref own);
                scope.SerializeVariant(ref level);
                scope.Serialize(ref began);
            }
            scope.SerializeB128(ref id);
            return;
        }
        while (scope.CanReadOrWrite() && scope.SerializeB128(ref id) && !string.IsNullOrEmpty(id))
        {
            var (itemId, seconds) = (0, 0u);
            scope.SerializeVariant(ref itemId);
            scope.Serialize(ref seconds);
            if (World?.BaseSegmentSystem?.FindById(id) is not { } segment)
                Log.Error($"Failed to find base {id}");
            else if (_running.TryAdd(new(segment, itemId), new(TimeSpan.FromSeconds(seconds))))
                ((IEntityUpgradable)segment).RegisterUpgrade(itemId, true);
        }
    }

    protected override void OnUpdate(in WorldTime time)
    {
        if (_running.Count == 0)
            return;
        using var complete = new StaticList<UpgradeItem>();
        foreach (var (item, running) in _running)
        {
            var passed = time.Time1 - running.BeginTime;
            // When the clock was set back, the upgrade completes at once, or it could take very long.
            if (item.UpgradeDuration * TimeSpan.TicksPerSecond <= passed.Ticks || passed < -LongestStep)
                complete.Items.Add(item);
        }
        foreach (var item in complete.Items)
        {
            _running.Remove(item);
            item.Upgradable!.NotifyComplete(item.ItemId);
            item.Upgradable.RegisterUpgrade(item.ItemId, false);
        }
    }
}
