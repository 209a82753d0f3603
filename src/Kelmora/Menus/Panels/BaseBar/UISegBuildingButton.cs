/*
 * Gathers the slots of a base that match a keyword, and lets a click select the building in the
 * first of them, or that slot while it is empty. SetBaseSegment follows the base, whose slots
 * reach RegisterEntity, which keeps the list and the listeners in step. Changes of a slot, the
 * level or the selection only call Look, so the button works out its state anew in the next frame.
 * A click on a missing or unavailable slot leads to OfferPower instead.
 */
using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;

namespace Kelmora.Menus;

/// <summary>A button that stands for a building of the base, or for the slot where it can be built, and selects that.</summary>
public partial class UISegBuildingButton : UISegFeatureButton, IEntityListener<ESlotBase>, ESlotBase.IOnBound, BaseSegment.IOnLevel, SelectionManager.IListener
{
    /// <summary>The keyword of the slots that belong to this button.</summary>
    public string Keyword = "";

    /// <summary>Replaces the name of the building.</summary>
    public string OvrrideName = "";

    public Image? Icon;
    public UIVisualStateSet? IconOverrideSet;

    /// <summary>The icon that turns while something is being built.</summary>
    public Sprite? ProgressSprite;

    public SceneObject? GO_Locked;

    /// <summary>
    /// GetRelevant takes the first slot for the name, the icon and the click, while GetProgress
    /// looks through the whole list for an available one.
    /// </summary>
    private readonly List<ESlotBuilding> _relevantSlots = [];

    /// <summary>The slot of an entity, when that belongs to this button; null otherwise.</summary>
    public ESlotBuilding? GetAppliesTo(Component? entity)
    {
        var slot = entity as ESlotBuilding ?? (entity as EBuilding)?.Slot as ESlotBuilding;
        return slot?.HasOrContainsKeyword(Keyword) == true ? slot : null;
    }

    public override void SetBaseSegment(BaseSegment? segment)
    {
        if (ReferenceEquals(segment, BaseSegment))
            return;
        // RegisterEntity finds the selection through BaseSegment, so the old base must be left
        // before the base call replaces it, and the new one followed after.
        if (BaseSegment is { } old && old.IsAlive())
            Follow(old, false);
        base.SetBaseSegment(segment);
        if (segment is not null)
            Follow(segment, true);
    }

    public override void UpdateTarget(object? target)
    {
        base.UpdateTarget(target);
        SceneObject.Active = _relevantSlots.Count > 0;
    }

    public virtual void RegisterEntity(ESlotBase entity, bool enable)
    {
        if (GetAppliesTo(entity) is not { } slot || _relevantSlots.Contains(slot) == enable)
            return;
        // The selection is listened to once for the whole list: the first slot added registers the
        // button, and the last one removed unregisters it. A second or third slot changes nothing
        // here.
        var wasEmpty = _relevantSlots.Count == 0;
        _relevantSlots.AddRemove(slot, enable);
        slot.RegisterOnItemBound(this, enable);
        if (wasEmpty != (_relevantSlots.Count == 0))
            BaseSegment?.World?.Selection?.RegisterListener(this, enable);
        Look();
    }

    public virtual void RegisterBoundItem(ESlotBase slot, MonoEntity entity, bool enable) => Look();
    public virtual void NotifySegmentLevel(BaseSegment segment, int olevel, int nlevel) => Look();
    public virtual void NotifySelectionChanged() => Look();

    /// <summary>Selects the building, or its slot. A second click ends the selection.</summary>
    public void SelectButton()
    {
        var (slot, building) = GetRelevant();
        if (slot?.GetIsAvailable() != true)
        {
            OfferPower().Forget();
            return;
        }
        Component? wanted = building ?? (MonoEntity)slot;
        if (wanted is IEntitySelectionRedirect redirect)
            wanted = redirect.ResolveSelectable(null);
        // A redirect may give null or something that can't be selected; the click then does
        // nothing.
        if (wanted is not (IEntitySelectable and MonoEntity entity) || BaseSegment?.World is not { Selection: { } selection } world)
            return;
        if (selection.ContainsItem(entity))
            selection.Clear();
        else
            world.SelectAndFocusEntity(entity);
    }

    protected override void OnDestroy() => SetBaseSegment(null);

    private void Follow(BaseSegment segment, bool enable)
    {
        segment.RegisterOnPoweredLevel(this, enable);
        segment.RegisterListener(this, enable);
    }

    private (ESlotBuilding? Slot, EBuilding? Building) GetRelevant() =>
        _relevantSlots is [var slot, ..] ? (slot, slot.BoundItem as EBuilding) : default;

    private async ValueTask OfferPower()
    {
        // The base is held in a local, so the beacon shown is that of the base asked about. It may
        // be gone by the time the player answers, hence the check after the dialog.
        if (BaseSegment is { } segment && PlayUI?.DLG_ConfirmRef is { } reference && await reference is { } box
            && await box.Begin("Unavailable", "This building requires more power. Increase your base power level.", "Show Me")
            && segment.IsAlive() && segment.Activators is [{ } beacon, ..])
            segment.World?.SelectAndFocusEntity(beacon);
    }
}
