using Kelmora.Engine.Interface;
using Kelmora.Engine.Sound;
using Kelmora.Gui;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>What the driver of a vehicle has at hand.</summary>
public sealed class UIVehiclePanel : Component
{
    /// <summary>Steer the vehicle.</summary>
    public UITwinStick? Joysticks;

    /// <summary>Plays while somebody drives.</summary>
    public AudioClip? MusicTrack;

    public Slider? ChargeSlider;

    /// <summary>Shows "Left", how long the charge lasts.</summary>
    public DynamicText DynamicText = new();

    public EVehicle? Vehicle { get; private set; }

    public void Initialise(EVehicle vehicle)
    {
        Vehicle = vehicle;
        ChargeSlider?.SetWithoutEvent(0);
    }

    /// <summary>Where the trail led is an order for the car: on foot they wait for the next one.</summary>
    public void ExitVehicle()
    {
        Vehicle?.EjectParticipants();
        Vehicle?.World?.Squad?.ClearTasks();
    }

    protected override void OnFrame()
    {
        if (!Vehicle.IsAlive())
            return;
        ChargeSlider?.SetWithoutEvent(Scalar.MoveTowards(ChargeSlider.Value, Vehicle.Charge, Clock.FrameTime));
        DynamicText.SetDynamic("Left", Vehicle.ChargeTime.ToWholeUnits(), TextExt.TimeFormat.TinySecondsPlus);
        DynamicText.Push();
    }
}
