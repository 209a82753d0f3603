using Kelmora.Bases;

namespace Kelmora.WorldLogic;

/// <summary>Holds while a base has reached a level.</summary>
[StandIn]
public sealed class WC_BaseLevel : WorldCondition
{
    /// <summary>The file id of the base; any will do when there is none.</summary>
    public string? Base;

    public int MinLevel;
    public int MaxLevel = 1000;

    public override bool GetResult(World world)
    {
        foreach (var segment in world.BaseSegmentSystem?.BaseSegments ?? [])
            if (segment.IsPowered && (Base is null || segment.FileId == Base) && segment.Level >= MinLevel && segment.Level <= MaxLevel)
                return true;
        return false;
    }
}
