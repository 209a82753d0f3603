using Kelmora.Bases;
using Kelmora.Foundation;

namespace Kelmora.Store;

// Bonuses that expire, and the save of the base's store.
public sealed partial class StoreContext_BaseSegment
{
    private readonly List<TimedPurchase> _timedPurchases = [];

    /// <summary>The number of waves for which the player hasn't chosen his gift yet.</summary>
    public int OwedGifts { get; set; }

    /// <summary>
    /// The last day on which a sold radar gave its supplies, so that a new one doesn't give them again on the same day.
    /// </summary>
    public int SupplyDay { get; set; }

    /// <summary>A bonus for a limited time: its whole duration, and the time that is left.</summary>
    public readonly record struct TimedPurchase(StoreItem? Item, TimeSpan Duration, TimeSpan Timer);

    public void ForceTimedPurchase(StoreItem item, TimeSpan duration)
    {
        _timedPurchases.Add(new TimedPurchase(item, duration, duration));
        MarkStateDirty();
    }

    /// <summary>The running bonus of an item; an empty one when there is none.</summary>
    public TimedPurchase GetTimedPurchase(StoreItem item)
    {
        foreach (var purchase in _timedPurchases)
            if (ReferenceEquals(purchase.Item, item))
                return purchase;
        return default;
    }

    /// <summary>
    /// Writes or reads everything but the purchases: the timed bonuses, the permanent income bonus, the gifts that are
    /// still to be chosen, the waiting turrets, and the day of the last supplies.
    /// </summary>
    public void Serialize(JBScope scope)
    {
        using var hold = new Hold(this);
        if (!scope.CanReadOrWrite())
            return;
        var count = (byte)Math.Min(_timedPurchases.Count, byte.MaxValue);
        scope.Serialize(ref count);
        for (var i = 0; i < count && scope.CanReadOrWrite(); i++)
            SerializeTimed(scope, i);
        if (scope.IsReading && count > 0)
            MarkStateDirty();
        if (!scope.CanReadOrWrite())
            return;
        var bonus = BaseUpgrades.IncomeBonusLevel;
        if (scope.SerializeVariant(ref bonus) && bonus != BaseUpgrades.IncomeBonusLevel)
        {
            BaseUpgrades.IncomeBonusLevel = bonus;
            MarkStateDirty();
        }
        if (!scope.CanReadOrWrite())
            return;
        var gifts = OwedGifts;
        if (scope.SerializeVariant(ref gifts))
            OwedGifts = Math.Clamp(gifts, 0, BaseSegment.LevelCount);
        SerializeAwaited(scope);
        var day = SupplyDay;
        if (scope.CanReadOrWrite() && scope.SerializeVariant(ref day))
            SupplyDay = day;
    }

    private void SerializeTimed(JBScope scope, int index)
    {
        var purchase = index < _timedPurchases.Count ? _timedPurchases[index] : default;
        var id = FileIdExt.IsValidId(purchase.Item?.FileId) ? purchase.Item!.FileId : FileIdExt.InvalidId;
        var minutes = (short)Math.Clamp(purchase.Timer.Ticks / TimeSpan.TicksPerMinute, short.MinValue, short.MaxValue);
        scope.SerializeB128(ref id);
        scope.Serialize(ref minutes);
        if (!scope.IsReading)
            return;
        purchase = purchase with { Item = GetItemByFileId(id), Timer = TimeSpan.FromMinutes(minutes) };
        if (index < _timedPurchases.Count)
            _timedPurchases[index] = purchase;
        else
            _timedPurchases.Add(purchase);
    }

    private void CountDown(TimeSpan passed)
    {
        var before = _timedPurchases.Count;
        for (var i = before - 1; i >= 0; i--)
        {
            var purchase = _timedPurchases[i] with { Timer = _timedPurchases[i].Timer - passed };
            if (purchase.Timer < TimeSpan.Zero)
                _timedPurchases.RemoveAt(i);
            else
                _timedPurchases[i] = purchase;
        }
        if (_timedPurchases.Count != before)
            MarkStateDirty();
    }
}
