/*
 * Serves either as the switch of the turret store or as a place to apply an action to a turret.
 * OpenMenu loads the store panel and toggles it, and the panel's OnActivate event then lights the
 * button through Light. SelectButton takes the bar's target and NotifyDragEnded a dropped turret;
 * both pass it to the action through InvokeFor.
 */
using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Menus;

/// <summary>
/// A button that does something with a turret that is dropped on it, or opens the turret store. The latter is lit while the store
/// is open.
/// </summary>
public class UISegTurretsButton : UISegFeatureButton, IDragTarget
{
    public TurretAction? Action;
    public CrossSceneReference<UICommandPanel>? TurretsMenuRef;

    private UICommandPanel? _boundMenu;

    public override void Initialise(UIBarButtons bar)
    {
        base.Initialise(bar);
        DynamicText.SetDynamic("Name", "Turrets");
        DynamicText.Push();
    }

    public override void UpdateTarget(object? target)
    {
        base.UpdateTarget(target);
        if (Action is not null)
            Action.UpdateState(this, target);
    }

    /// <summary>Called by the button for the turret store.</summary>
    public void OpenMenu() => Open().Forget();

    /// <summary>Called by the buttons with an action.</summary>
    public void SelectButton()
    {
        if (BarButtonsUI?.Target is ETurret turret)
        {
            // The action needs a variable to write to; what it puts there is dropped, and the
            // bar's target stays as it is.
            var changed = turret;
            InvokeFor(ref changed!);
        }
    }

    public virtual bool AcceptsEntity(Component target) => Action is not null && target is ETurret;

    public virtual bool NotifyDragEnded(UXEntityDragInteraction.Instance instance)
    {
        var turret = instance.Entity as ETurret;
        if (!InvokeFor(ref turret))
            return false;
        // The action may have replaced the turret or set it to null, so the drag has to go on with
        // the result. After a refusal it keeps its entity.
        instance.GameInstance.Entity = turret;
        return true;
    }

    public bool InvokeFor(ref ETurret? turret) => turret.IsAlive() && Action is not null && Action.InvokeFor(ref turret);

    protected override void OnDestroy()
    {
        if (_boundMenu.IsAlive())
            _boundMenu.OnActivate -= Light;
    }

    private void Light(bool isActive) => SetItemState(VisualState.Default with { Selected = isActive });

    private async ValueTask Open()
    {
        // The button may be destroyed while the panel loads.
        if (TurretsMenuRef is null || await TurretsMenuRef is not { } menu || !this.IsAlive())
            return;
        // Subscribes once, and before the panel is shown, so the first opening lights the button
        // too. OnDestroy removes a single handler.
        if (_boundMenu is null)
        {
            _boundMenu = menu;
            menu.OnActivate += Light;
        }
        if (menu.CmdPanel is not { } host)
            menu.ToggleSelf();
        else if (ReferenceEquals(host.Active, menu))
            host.CloseCommandPanel();
        else
            host.SetRootDialog(menu, null);
    }
}
