using Kelmora.Engine.Sound;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>What the driver of a vehicle has at hand.</summary>
[StandIn]
public class UIVehiclePanel : Component
{
    public UITwinStick? Joysticks;
    public AudioClip? MusicTrack;

    public void Initialise(EVehicle vehicle) { }
}
