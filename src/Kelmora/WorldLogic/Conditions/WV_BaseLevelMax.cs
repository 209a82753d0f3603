/*
 * Takes the maximum over the bases that FilteredSegments yields, so levels 2, 5 and 3 give 5. It
 * is computed on each call, while the follower's part is to supply its tracked bases and to attach
 * Notify to them, so that a change of level or of the matches prompts listeners to ask again.
 */
using Kelmora.Bases;

namespace Kelmora.WorldLogic;

/// <summary>The highest level of the bases, or -1 when there is none.</summary>
public sealed class WV_BaseLevelMax : WorldValue
{
    /// <summary>Selects the bases; null for all active ones.</summary>
    public VariablesFilter? Filter;

    private readonly FilteredFollower<BaseSegment> _segments;

    public WV_BaseLevelMax() => _segments = new(Follow, NotifyValueChanged);

    public override int ComputeValue()
    {
        // Stays -1 without a world too.
        var highest = -1;
        if (World is not { } world)
            return highest;
        using var filtered = new FilteredSegments(world, Filter, _segments.Items);
        foreach (var segment in filtered.Segments)
            highest = Math.Max(highest, segment.Level);
        return highest;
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
