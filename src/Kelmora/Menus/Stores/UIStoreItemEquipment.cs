/*
 * Adds a turning 3D preview to a store card, and a background that follows selection and purchase.
 * Initialise starts ShowPreview without waiting for it. That method fills _previews part by part
 * as the item's first visual loads, while OnAfterFrame turns whatever the list holds so far.
 * NotifySelected stores a flag, which the next OnAfterFrame turns into a look.
 */
using System.Threading.Tasks;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora.Menus;

/// <summary>A card with a turning model of equipment. It can be selected.</summary>
public class UIStoreItemEquipment : UIStoreItem, IEntitySelectable
{
    /// <summary>
    /// In degrees per second: a full turn takes 360 / 90 = 4 seconds.
    /// </summary>
    private const float TurnSpeed = 90;

    private static readonly Vector2 Half = new(0.5f);

    public RectTransform? PreviewPivot;
    public Graphic? Background;
    public UIVisualStateSet? BackgroundSet;

    private readonly List<UIMeshRenderer> _previews = [];
    private TimedEvent _selected;

    public override void Initialise(StoreItemPair item)
    {
        base.Initialise(item);
        if (item.IsValid)
            ShowPreview().Forget();
    }

    public virtual bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance) => true;
    public virtual void NotifySelected(bool isSelected) => _selected.Set(isSelected);

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        foreach (var preview in _previews)
            preview.Transform.LocalRotation = Turn.Euler(0, TurnSpeed * Clock.FrameTime, 0) * preview.Transform.LocalRotation;
        // The looks are borrowed: a selected card gets Purchased, and a bought one gets Maxed.
        // Selection is tested first, so it also shows on a bought card.
        if (Background is not null)
            BackgroundSet?.Apply(Background, _selected.IsSet ? UIVisualStateSet.ItemStates.Purchased
                : ItemState.IsPurchased ? UIVisualStateSet.ItemStates.Maxed
                : ItemState.IsAffordable ? UIVisualStateSet.ItemStates.Available : UIVisualStateSet.ItemStates.Unaffordable);
    }

    private async ValueTask ShowPreview()
    {
        if (PreviewPivot is not { } pivot)
            return;
        // Runs before the new item is checked, so an item without visuals leaves no old model
        // behind.
        foreach (var old in _previews)
            old.SceneObject.Destroy();
        // OnAfterFrame turns each entry, so destroyed previews must not stay in the list.
        _previews.Clear();
        var shown = Item;
        if (shown.Item is not EquipableItem { Visuals: [var look, ..] })
            return;
        foreach (var part in look.Parts)
        {
            await part.Require();
            // The card may show another item by now.
            if (!this.IsAlive() || Item != shown)
                return;
            if (part.MeshInstance is not { } model)
                continue;
            var place = pivot.SceneObject.AddRect("Preview");
            place.Layer = pivot.SceneObject.Layer;
            ((RectTransform)place.Transform).SetOffsets(-Half, Half);
            place.Transform.LocalRotation = model.Transform.Rotation;
            var preview = place.Add(new UIMeshRenderer { Mesh = model.Mesh });
            preview.Materials.AddRange(model.Materials);
            _previews.Add(preview);
        }
    }
}
