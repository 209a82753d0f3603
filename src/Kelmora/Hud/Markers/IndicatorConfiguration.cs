using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>How the player is led to something.</summary>
[StandIn]
public class IndicatorConfiguration : Asset
{
    public string IconTemplate = "Notify";
    public Sprite? Icon;
    public Vector3 IconOffset;
    public bool EnableIndicator;
    public bool EnablePathDisplay;
    public bool EnableTapIndicator;
}
