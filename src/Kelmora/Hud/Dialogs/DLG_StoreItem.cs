/*
 * Shows one store offer in a dialog and runs its purchase. InitialiseAndShow stores the offer,
 * fills the card and the turret picture, then opens the box. A click on the card reaches
 * SelectItem, which starts Buy; success closes the box, while a refusal opens a message whose
 * callback shows the offer again. Store and Item can change while a purchase is awaited, so Buy
 * works with the values it was given and compares them with Item afterwards.
 */
using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Rendering;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>Offers one item of a store. For a pack with a turret, the turret is shown.</summary>
public sealed class DLG_StoreItem : DialogBox, IUIStoreContext
{
    private const int PreviewSize = 512;

    public UIStoreItem? StoreItemUI;
    public RawImage? PreviewIcon;

    /// <summary>The camera that shows the turret. Switched off while there is none.</summary>
    public Camera? PreviewCamera;

    public Transform? PreviewPivot;

    private RenderTexture? _renderTexture;
    private ETurret? _turretInstance;
    private PropertySet? _properties;
    /// <summary>
    /// True once the shown item has been bought. It blocks further clicks and keeps Buy from
    /// drawing the card again; a new offer resets it.
    /// </summary>
    private bool _isGiven;
    /// <summary>
    /// Not reset by a new offer, so a purchase that is still running also blocks clicks on the next
    /// item.
    /// </summary>
    private bool _isBuying;

    public StoreContext? Store { get; private set; }
    public StoreItem? Item { get; private set; }

    public void InitialiseAndShow(StoreContext store, StoreItem item)
    {
        Store = store;
        Item = item;
        _isGiven = false;
        ShowCard();
        ShowPreview();
        Show();
    }

    public int GetItemTierLimit(UIStoreItem item) => int.MaxValue;
    public Sprite? GetStateIcon(UIStoreItem item, StoreItemStates state) => null;
    public void ModifyTier(ref StoreItem.TierData tier) { }

    /// <summary>Buys the item. Further clicks are ignored until the purchase is done.</summary>
    public void SelectItem(UIStoreItem item)
    {
        if (IsActive && !_isGiven && !_isBuying && item.Item is { Store: { } store, Item: { } bought })
            Buy(item, store, bought).Forget();
    }

    protected override void OnDisable()
    {
        // The camera and the image let go of the texture before it is destroyed. ShowPreview makes
        // a new one when it next has a turret to show.
        PreviewCamera?.Enabled = false;
        PreviewCamera?.Target = null;
        PreviewIcon?.Picture = null;
        _renderTexture?.Destroy();
        _renderTexture = null;
        base.OnDisable();
    }

    private async ValueTask Buy(UIStoreItem card, StoreContext store, StoreItem item)
    {
        // The card would replace this text by its price in the next frame.
        card.Enabled = false;
        card.DynamicText.SetDynamic("Cost", "Processing...");
        card.DynamicText.Push();
        _isBuying = true;
        try
        {
            var result = await store.BuyOrWatch(item, item.GetTier(store));
            if (!result.IsSuccess)
                UIPlay.Instance?.ShowMessage("Failed", UIStorePanel.GetRefusal(result.Cost), _ => InitialiseAndShow(store, item));
            else if (ReferenceEquals(Item, item))
            {
                _isGiven = true;
                Hide();
            }
        }
        finally
        {
            _isBuying = false;
            if (card.IsAlive())
                card.Enabled = true;
            // Puts back the card's texts after a refusal or an exception. If another offer
            // replaced this one meanwhile, its card is drawn, because ShowCard reads the current
            // Item.
            if (!_isGiven)
                ShowCard();
        }
    }

    private void ShowCard()
    {
        if (StoreItemUI is not { } card || !card.IsAlive() || Store is not { } store || Item is not { } item)
            return;
        (GetModification(item) as IModificationWithDynamicText)?.ApplyDynamicItems(store, card.DynamicText);
        card.Initialise(new(store, item));
    }

    private void ShowPreview()
    {
        // The turret of the previous offer goes first, because the method returns early when the
        // new offer has none.
        if (_turretInstance.IsAlive())
            _turretInstance.SceneObject.Destroy();
        _turretInstance = null;
        PreviewIcon?.Enabled = false;
        if (PreviewPivot is null || PreviewCamera is null || Game.Instance?.Play?.World is not { } world
            || (GetModification(Item) as Modification_StarterPack)?.GetBonusTurretTemplate(world) is not { } template)
            return;
        _turretInstance = template.Instantiate(PreviewPivot, enable: true, inheritLayer: true);
        _turretInstance.Transform.ZeroLocal();
        _turretInstance.Transform.LocalScale = new(template.Type?.DisplayScale ?? 1);
        _turretInstance.DrillModel?.SceneObject.Active = false;
        PreviewLook.Apply(_turretInstance.SceneObject, _properties ??= PreviewLook.Make());
        // Reused when the offer changes while the box stays enabled.
        _renderTexture ??= new RenderTexture(PreviewSize, PreviewSize, samples: 4, name: "Offer");
        PreviewCamera.Target = _renderTexture;
        if (PreviewIcon is not null)
        {
            PreviewIcon.Picture = _renderTexture;
            PreviewIcon.Enabled = true;
        }
        PreviewCamera.Enabled = true;
    }

    /// <summary>
    /// Only the first override counts. A null item or an empty list gives null, which means no
    /// turret and no dynamic texts.
    /// </summary>
    private static Modification? GetModification(StoreItem? item) => item?.Configuration.Overrides is [var first, ..] ? first.Data.Modification : null;
}
