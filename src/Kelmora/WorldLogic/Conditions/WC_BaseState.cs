/*
 * Looks through the bases that FilteredSegments yields and is true at the first whose mode has its
 * flag in States. GetResult reads the modes afresh on each call and stores no result. While there
 * are listeners, a FilteredFollower attaches Notify to the bases that match the filter, so a mode
 * change only prompts listeners to ask again.
 */
using Kelmora.Bases;

namespace Kelmora.WorldLogic;

/// <summary>True while at least one of the bases is in one of these modes.</summary>
public sealed class WC_BaseState : WorldCondition
{
    /// <summary>Selects the bases; null for all active ones.</summary>
    public VariablesFilter? Filter;

    public BaseSegment.ModesFlags States = BaseSegment.ModesFlags.Triggered | BaseSegment.ModesFlags.Activated;

    private readonly FilteredFollower<BaseSegment> _segments;

    public WC_BaseState() => _segments = new(Follow, NotifyValueChanged);

    public override Result GetResult(World world)
    {
        using var filtered = new FilteredSegments(world, Filter, _segments.Items);
        foreach (var segment in filtered.Segments)
            if (BaseSegment.GetHasFlag(segment.Mode, States))
                return Result.True;
        return Result.False;
    }

    protected override void BindListener(bool enable) => _segments.Bind(World?.VariablesSystem, Filter?.Values, enable);

    /// <summary>
    /// The follower calls this with false for a base that stops matching, which must detach the
    /// same handler, or that base would go on notifying.
    /// </summary>
    private void Follow(BaseSegment segment, bool enable)
    {
        if (enable)
            segment.OnModeChanged += Notify;
        else
            segment.OnModeChanged -= Notify;
    }

    private void Notify(BaseSegment segment, BaseSegment.Modes old, BaseSegment.Modes mode) => NotifyValueChanged();
}
