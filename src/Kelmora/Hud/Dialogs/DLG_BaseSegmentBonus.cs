using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>Lets the player choose what a won wave gives the base.</summary>
[StandIn]
public class DLG_BaseSegmentBonus : DialogBox
{
    public virtual Awaiter InitialiseAndShow(BaseSegment segment) => GetAwaiter();
}
