/*
 * Switches a light by way of the component's own enabled state, whose callbacks show or hide the
 * spinner's object.
 */
namespace Kelmora.Rendering;

/// <summary>Turns a warning light while it is on.</summary>
public sealed class Alarm : Component
{
    private const float DegreesPerSecond = 180;

    public Transform? Spinner;

    public void SetActive(bool active) => Enabled = active;

    protected override void OnEnable() => Show(true);
    protected override void OnDisable() => Show(false);

    protected override void OnAfterFrame()
    {
        // Scaled by the frame time, so the speed doesn't depend on the frame rate: 0.02 seconds
        // give 3.6 degrees.
        if (Spinner is not null)
            Spinner.LocalRotation = Turn.About(Vector3.UnitY, DegreesPerSecond * Clock.FrameTime) * Spinner.LocalRotation;
    }

    private void Show(bool isOn)
    {
        if (Spinner is not null)
            Spinner.SceneObject.Active = isOn;
    }
}
