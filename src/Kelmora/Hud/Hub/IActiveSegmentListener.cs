using Kelmora.Bases;

namespace Kelmora.Hud;

/// <summary>Hears which base is looked at.</summary>
public interface IActiveSegmentListener
{
    void RegisterActiveSegment(BaseSegment segment, bool enable);
}
