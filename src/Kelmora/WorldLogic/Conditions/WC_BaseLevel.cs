/*
 * Looks through the bases that FilteredSegments yields and is true at the first whose level lies
 * in the range. While there are listeners, a FilteredFollower tracks the bases that match the
 * filter and attaches Notify to each, so listeners hear of level changes and of bases that start
 * or stop matching, even if the result stays the same.
 */
using Kelmora.Bases;

namespace Kelmora.WorldLogic;

/// <summary>True while at least one of the bases has a level in this range.</summary>
public sealed class WC_BaseLevel : WorldCondition
{
    /// <summary>Selects the bases; null for all active ones.</summary>
    public VariablesFilter? Filter;

    /// <summary>
    /// Both ends count: with 3 and 5, levels 3 and 5 match and 6 does not.
    /// </summary>
    public int MinLevel;
    public int MaxLevel = 1000;

    private readonly FilteredFollower<BaseSegment> _segments;

    public WC_BaseLevel() => _segments = new(Follow, NotifyValueChanged);

    public override Result GetResult(World world)
    {
        using var filtered = new FilteredSegments(world, Filter, _segments.Items);
        foreach (var segment in filtered.Segments)
            if (segment.Level >= MinLevel && segment.Level <= MaxLevel)
                return Result.True;
        return Result.False;
    }

    protected override void BindListener(bool enable) => _segments.Bind(World?.VariablesSystem, Filter?.Values, enable);

    private void Follow(BaseSegment segment, bool enable)
    {
        if (enable)
            segment.OnLevelChanged += Notify;
        else
            segment.OnLevelChanged -= Notify;
    }

    private void Notify(BaseSegment segment, int old, int level) => NotifyValueChanged();
}
