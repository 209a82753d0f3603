using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Menus;
using Kelmora.Units;

namespace Kelmora.Bases;

/// <summary>
/// A store that the squad walks into. Soldiers can try weapons on there; a weapon that is not bought stays in the store.
/// </summary>
public partial class EBuildingStoreInteract : EBuildingStore, IInteractableBeginEnd, IEntityOrderOnClick
{
    /// <summary>The counter: where soldiers stand and what they and the camera look at.</summary>
    public Transform? InteractPivot;

    /// <summary>The camera that shows the counter while the panel is open.</summary>
    public Camera? FocusCamera;

    /// <summary>An object that is shown while the selected item is not bought.</summary>
    public SceneObject? PreviewingGO;

    /// <summary>True when soldiers inside fire their weapon now and then to show it.</summary>
    public bool AutoFireWhenInteract;

    private readonly List<Interaction> _interacts = [];
    private bool _isShown;
    private TimedEvent<UIStoreItem> _selectedItem;

    /// <summary>An order that brought soldiers in, and how many of them are inside.</summary>
    public record struct Interaction(TaskInteract Task, int ReferenceCount);

    public bool IsInteracting => _interacts.Count > 0;
    public UIStoreItem? SelectedItem => _selectedItem.Value;

    private Transform Counter => InteractPivot ?? Transform;

    /// <summary>A click sends the squad in instead of selecting the store.</summary>
    public override bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance) => false;

    public Vector3 GetInteractPosition(MonoEntity? source) => Counter.Position;

    public void Interact(MonoEntity source, TaskInteract task, ref TaskTarget target) { }

    /// <summary>Called when a soldier comes in or leaves.</summary>
    public void RegisterInteraction(MonoEntity source, TaskInteract task, bool enable)
    {
        ShowPanel(enable).Forget();
        if (!enable)
            SetSelectedItem(null);
        if (source is ESoldier soldier)
            RegisterSoldier(soldier, enable);
        var index = _interacts.FindIndex(interaction => ReferenceEquals(interaction.Task, task));
        if (index < 0 && enable)
        {
            index = _interacts.Count;
            _interacts.Add(new(task, 0));
        }
        if (index < 0)
            return;
        _interacts[index] = _interacts[index] with { ReferenceCount = _interacts[index].ReferenceCount + (enable ? 1 : -1) };
        if (_interacts[index].ReferenceCount <= 0)
            _interacts.RemoveAt(index);
    }

    public override void NotifyUIActive(UICommandPanel panel, bool active)
    {
        base.NotifyUIActive(panel, active);
        if (FocusCamera.IsAlive())
            CameraManager.Instance?.PushPopCamera(FocusCamera, active, CreateTransition());
        _isShown = active;
        if (!active && IsInteracting)
            SendOut().Forget();
    }

    /// <summary>Takes the camera back from the counter, because the panel can no longer find the store.</summary>
    public override void DestroySelf()
    {
        if (_isShown && FocusCamera.IsAlive() && CameraManager.Instance is { } cameras)
        {
            cameras.ImmortalizeCamera(FocusCamera);
            cameras.PopCamera(FocusCamera, CreateTransition());
        }
        base.DestroySelf();
    }

    public override void NotifyItemPurchased(UIStoreItem item)
    {
        base.NotifyItemPurchased(item);
        // With no soldier inside to try the weapon on, the squad gets it at once.
        if (item.Item.Item is EI_Weapon weapon && !IsInteracting)
            World?.Squad?.TryToEquip(weapon);
        // During a battle the dialog would look like the prize for a wave.
        if (item.Item.Item is { } bought && Segment is not { IsInBattle: true } && Game.Instance is { PlayUI: { } hud })
            hud.ShowRevealDialog(bought);
        UpdatePreviewing();
    }

    public override bool AttemptSelectItem(UIStoreItem item) => !ReferenceEquals(item, SelectedItem) && TrySelectItem(item);

    /// <summary>Gives the weapon to the first soldier inside.</summary>
    public bool TrySelectItem(UIStoreItem item)
    {
        if (item.Item.Item is not EI_Weapon weapon)
            return false;
        foreach (var interaction in _interacts)
            foreach (var source in interaction.Task.Sources)
                if (source is ESoldier soldier)
                {
                    soldier.EquipWeapon(weapon).Forget();
                    SetSelectedItem(item);
                    return true;
                }
        return false;
    }

    private void SetSelectedItem(UIStoreItem? item)
    {
        (SelectedItem as IEntitySelectable)?.NotifySelected(false);
        _selectedItem.Set(item);
        (item as IEntitySelectable)?.NotifySelected(true);
        UpdatePreviewing();
    }

    private void UpdatePreviewing()
    {
        if (PreviewingGO.IsAlive())
            PreviewingGO.Active = SelectedItem is { Item: { IsValid: true } pair } && !pair.GetIsPurchased();
    }

    private bool IsLookedAt =>
        UIPlay.Instance is { } hud && (World?.Squad is { } squad && hud.GetIsViewing(squad) || Segment is { } home && hud.GetIsViewing(home));

    private async System.Threading.Tasks.ValueTask ShowPanel(bool enable)
    {
        if (await UIPlay.LoadCommandPanel() is not { } panel)
            return;
        // Over another base the panel would be in the way and catch clicks, so it waits until the player looks here. It also waits
        // until he has read what a character says, because it would end that.
        while (enable && (!IsLookedAt || UIPlay.Instance?.DialogueUI?.GetObjectNoLoad()?.ShownLine is not null))
        {
            await NextFrame.Awaited;
            if (!this.IsAlive() || !IsInteracting)
                return;
        }
        if (enable)
            panel.SetActiveEntity(this);
        else if (ReferenceEquals(panel.HeroEntity, this))
            panel.SetActiveEntity(null);
    }

    /// <summary>
    /// Sends the soldiers out after the player has closed the panel: at the counter no mission could move them.
    /// </summary>
    private async System.Threading.Tasks.ValueTask SendOut()
    {
        // When a second soldier comes in, the panel closes and opens in one frame, which must not send the soldiers out.
        await NextFrame.Awaited;
        for (var i = _interacts.Count - 1; !_isShown && i >= 0 && i < _interacts.Count; i--)
            World?.Squad?.CallOff(_interacts[i].Task);
    }

    private CameraTransition CreateTransition() =>
        new CameraTransition_FocalPoint { FocalPoint = Counter.Position, Duration = 1, InPower = 2, OutPower = 6 };
}
