using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>
/// Takes the place of a button that is covered by the panel which it has opened, until the mouse leaves. So a second click there
/// can still close the panel.
/// </summary>
public sealed class UICoveredButton : Component
{
    // A finger leaves no place when it is lifted, so for a finger the button stays this long.
    private const double FingerSeconds = 1;

    public UIPage? Panel;

    private double _stayUntil;

    private bool IsUnderMouse => GetAbove<Canvas>()!.ScreenRect((RectTransform)Transform).Contains(InputState.MousePosition);

    /// <summary>Called when the button is clicked, and can still be seen.</summary>
    public void Cover(Component button)
    {
        SceneObject.Active = true;
        Transform.Position = button.Transform.Position;
        _stayUntil = IsUnderMouse ? 0 : Clock.UnscaledNow + FingerSeconds;
    }

    protected override void OnFrame()
    {
        if (Panel is not { IsActive: true } || Clock.UnscaledNow > _stayUntil && !IsUnderMouse)
            SceneObject.Active = false;
    }
}
