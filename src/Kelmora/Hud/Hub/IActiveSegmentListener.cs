using Kelmora.Bases;

namespace Kelmora.Hud;

/// <summary>An object that is told which base the player views.</summary>
public interface IActiveSegmentListener
{
    void RegisterActiveSegment(BaseSegment segment, bool enable);
}
