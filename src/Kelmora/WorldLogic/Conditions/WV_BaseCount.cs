/*
 * Counts the living bases whose mode is among the chosen flags. While bound, the count is cached
 * and renewed at each mode change that the base system reports; unbound, every request counts
 * afresh.
 */
using Kelmora.Bases;

namespace Kelmora.WorldLogic;

/// <summary>The number of bases that are in one of these modes.</summary>
public sealed class WV_BaseCount : WorldValue, BaseSegment.IOnMode
{
    private const int Unknown = -1;

    /// <summary>The default includes Triggered, Activated, and all modes after Hostile.</summary>
    public BaseSegment.ModesFlags Modes = (BaseSegment.ModesFlags)(-20);

    private BaseSegmentSystem? _bases;
    private int _count = Unknown;

    public override int ComputeValue() => _count != Unknown ? _count : CountNow();

    void BaseSegment.IOnMode.NotifySegmentMode(BaseSegment segment, BaseSegment.Modes omode, BaseSegment.Modes nmode)
    {
        // Counts all bases again rather than adjusting by one. A base that moves between two
        // chosen modes leaves the count as it was, so listeners are not told.
        var count = CountNow();
        if (count == _count)
            return;
        _count = count;
        NotifyValueChanged();
    }

    protected override void BindListener(bool enable)
    {
        if (enable)
            _bases = World?.BaseSegmentSystem;
        // Taken at binding, so that the first mode change has a number to be compared with.
        _count = enable ? CountNow() : Unknown;
        _bases?.RegisterOnSegmentMode(this, enable);
    }

    private int CountNow()
    {
        var count = 0;
        foreach (var segment in World?.BaseSegmentSystem?.BaseSegments ?? [])
            if (segment.IsAlive() && BaseSegment.GetHasFlag(segment.Mode, Modes))
                count++;
        return count;
    }
}
