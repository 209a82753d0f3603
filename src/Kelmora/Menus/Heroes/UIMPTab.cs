using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>One of the tabs of <see cref="UIMultiplayer"/>. Its toggle is on while the tab is open.</summary>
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
        // Tabs change without a transition, so this one is switched off at once.
        Disable();
    }

    /// <summary>Called when the player clicks the toggle. Opens the tab, or keeps it open.</summary>
    public void Choose()
    {
        if (IsActive)
            Toggle?.SetWithoutEvent(true);
        else
            NavigateToSelf();
    }
}
