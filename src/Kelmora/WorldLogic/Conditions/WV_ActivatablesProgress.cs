/*
 * Finds one collection by its FileId and expresses its progress as a count, a percentage, a
 * remainder, a bit mask or the state of a single item. The collection is looked up on first use
 * and then kept, and its progress event is followed while this value is bound.
 */
using Kelmora.Missions;

namespace Kelmora.WorldLogic;

/// <summary>The progress of one collection of things that can be found or opened.</summary>
public sealed class WV_ActivatablesProgress : WorldValue
{
    public string FileId = "";
    public ValueModes Value;

    private ActivatableCollection? _collection;

    public enum ValueModes
    {
        Count = 0,
        Percent100 = 1,
        Remaining = 2,
        BitMask = 3,

        /// <summary>
        /// This and the following modes give 1 when that item of the collection was found, otherwise 0.
        /// </summary>
        Item_0 = 4,
        Item_1 = 5,
        Item_2 = 6,
        Item_3 = 7,
        Item_4 = 8,
        Item_5 = 9,
    }

    public override int ComputeValue()
    {
        if (FindCollection() is not { } collection)
        {
            Log.Error($"Failed to find collection {FileId}", this);
            // Negative, to differ from a collection in which nothing was found yet, which gives 0
            // as a count.
            return -1;
        }
        var (count, progress) = (collection.Activatables.Length, collection.Progress);
        // The percentage is rounded down: 2 of 3 gives 200 / 3 = 66, and an empty collection gives
        // 0 instead of dividing by zero. For single items the mode's number less that of Item_0 is
        // the index, so Item_2 gives 6 - 4 = 2; an index past the end gives 0.
        return Value switch
        {
            ValueModes.Count => progress,
            ValueModes.Percent100 => count == 0 ? 0 : progress * 100 / count,
            ValueModes.Remaining => count - progress,
            ValueModes.BitMask => GetMask(collection),
            _ => (int)Value - (int)ValueModes.Item_0 is >= 0 and var item && item < count && collection.Activatables[item].IsActivated ? 1 : 0,
        };
    }

    protected override void BindListener(bool enable)
    {
        if (FindCollection() is not { } collection)
            return;
        if (enable)
            collection.OnProgressChanged += Notify;
        else
            collection.OnProgressChanged -= Notify;
    }

    private static int GetMask(ActivatableCollection collection)
    {
        // Bit i stands for item i: with items 0 and 2 activated the mask is 1 + 4 = 5.
        var mask = 0;
        for (var i = 0; i < collection.Activatables.Length; i++)
            if (collection.Activatables[i].IsActivated)
                mask |= 1 << i;
        return mask;
    }

    private ActivatableCollection? FindCollection()
    {
        // Only a successful search is kept, so a collection that appears later can still be found.
        if (_collection is null)
            foreach (var candidate in World?.Activatables ?? [])
                if (candidate.IsAlive() && candidate.FileId == FileId)
                    return _collection = candidate;
        return _collection;
    }

    private void Notify(int progress) => NotifyValueChanged();
}
