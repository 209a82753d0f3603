using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Menus;

namespace Kelmora.Hud;

/// <summary>What lies over a base that is looked at.</summary>
[StandIn]
public class UIBasePanel : UIPlayComponent
{
    public RectTransform? SafeArea;
    public UIBarButtons? BarButtons;

    public BaseSegment? Segment { get; private set; }

    public void SetBaseSegment(BaseSegment? segment) => Segment = segment;
}
