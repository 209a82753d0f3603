using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>One of the pages behind <see cref="UIMultiplayer"/>. Its toggle is on while it is open.</summary>
public abstract class UIMPTab : UIPlayTab
{
    public Toggle? Toggle;

    public override void Activate()
    {
        base.Activate();
        Toggle?.SetWithoutEvent(true);
    }

    public override void Deactivate()
    {
        Toggle?.SetWithoutEvent(false);
        base.Deactivate();
        // Tabs change at once: there is no transition to wait for.
        Disable();
    }

    /// <summary>The player pressed the toggle: the open tab stays.</summary>
    public void Choose()
    {
        if (IsActive)
            Toggle?.SetWithoutEvent(true);
        else
            NavigateToSelf();
    }
}
