using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>
/// A panel for the selected entity, which is a tab of the <see cref="GUICmdPanel"/> above it. Derived classes read what they need
/// from the component, and then call <see cref="InitialiseAndShow"/>.
/// </summary>
public abstract class UICommandPanel : UIPlayTab
{
    private const float NoSlide = 1e-10f;

    private GUICmdPanel? _cmdPanel;

    /// <summary>The frame that holds this panel.</summary>
    public GUICmdPanel? CmdPanel => _cmdPanel ??= GetAbove<GUICmdPanel>();

    /// <summary>Opens the panel for a component. A panel that is open already slides out and in again.</summary>
    public virtual void InitialiseAndShow(Component? component)
    {
        ShowListsFromTheirBeginning(SceneObject);
        if (IsActive)
            NavigateTo(this);
        else
            NavigateToSelf();
    }

    internal static void ShowListsFromTheirBeginning(SceneObject page)
    {
        using var lists = new StaticList<ScrollView>();
        page.GetBelow(lists.Items, includeOff: true);
        foreach (var list in lists)
        {
            list.StopMovement();
            list.VerticalPosition = 1;
        }
    }

    public virtual void CancelDialog() => Manager?.RevertToEntry();

    /// <summary>Uses the direction that the frame has set for changing panels, if any.</summary>
    public override void GetSlideOverride(ref SlideParameters slide)
    {
        if (Manager is { Active: not null, LastActive: not null } && IsActive && CmdPanel is { } host && host.TabTransition.LengthSquared() >= NoSlide)
            slide = new(host.TabTransition, host.OffsetSlide.Duration);
        else
            base.GetSlideOverride(ref slide);
    }
}
