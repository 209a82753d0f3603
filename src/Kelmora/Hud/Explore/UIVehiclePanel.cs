using Kelmora.Engine.Interface;
using Kelmora.Engine.Sound;
using Kelmora.Gui;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>The panel of the vehicle that the squad drives.</summary>
public sealed class UIVehiclePanel : Component
{
    /// <summary>The sticks that steer the vehicle.</summary>
    public UITwinStick? Joysticks;

    /// <summary>The music while the squad drives.</summary>
    public AudioClip? MusicTrack;

    public Slider? ChargeSlider;

    /// <summary>The text "Left", the time that the charge lasts.</summary>
    public DynamicText DynamicText = new();

    public EVehicle? Vehicle { get; private set; }

    public void Initialise(EVehicle vehicle)
    {
        Vehicle = vehicle;
        ChargeSlider?.SetWithoutEvent(0);
    }

    /// <summary>Lets the squad get out. Its orders end, because they were meant for the vehicle.</summary>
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
