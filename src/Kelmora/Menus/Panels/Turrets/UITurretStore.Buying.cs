using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

// Buys turrets. The player only pays when there is room for the turret.
public partial class UITurretStore
{
    public void PurchaseItem(UITurretStoreItem card) => Buy(card).Forget();

    /// <param name="replaced">The type of the turret that the new one replaces; null for a free slot.</param>
    public bool HasRoomFor(UITurretStoreItem card, out TurretType? replaced)
    {
        var isThere = FindPlace(card.Item, out var slot, out _);
        replaced = isThere ? (slot!.BoundItem as ETurret)?.Type : null;
        return isThere;
    }

    /// <summary>Places the turret without taking money. False when there is no room.</summary>
    public bool ForcePurchase(UITurretStoreItem card, ResourceSet spent) => ForcePurchase(card.Item, spent);

    /// <summary>
    /// Offers to let the base fuse turrets by itself for a while, for an advert. While that is on, tells the player why nothing
    /// is fused.
    /// </summary>
    public void BeginAutoFuse()
    {
        if (!IsAutoFusing)
            OfferAutoFuse(Segment, AutoFuseItem, AutoFuseMinutes).Forget();
        else if (Segment is { } segment && Play?.TurretFuse?.DescribeWait(segment) is { } wait)
            PlayUI?.ShowRefusal($"It waits. {wait}", AutoFuseText!.Transform);
    }

    private async ValueTask Buy(UITurretStoreItem card)
    {
        var (wanted, price) = (card.Item, GetCost(card));
        if (Play is not { } play)
            return;
        if (price.IsNone)
        {
            var burns = wanted.TurretPrefab is ETurretMega && Segment?.GetMegaTurret() is { IsPowered: true };
            PlayUI?.ShowRefusal(burns ? "There is only one, and it burns." : "Not for sale. Two like turrets make it.", card.Transform);
            return;
        }
        if (!FindPlace(wanted, out _, out _))
        {
            PlayUI?.ShowRefusal("There is no room for it.", card.Transform);
            return;
        }
        if (price.IsAdvert)
        {
            // The base may have changed during the advert, so the slot is searched again.
            if (!await AdvertOffers.Watch(DescribeOtherWay(wanted)))
                return;
        }
        else if (!play.Consume(price))
        {
            PlayUI?.ShowRefusal("You cannot afford this item.", card.Transform);
            return;
        }
        if (ForcePurchase(wanted, price) && card.IsAlive())
            card.NotifyPurchased();
    }

    /// <summary>The way to the first turret of a base without an advert: fusing two turrets of the base before it.</summary>
    private string? DescribeOtherWay(in TurretLevelType wanted) =>
        wanted.Level == 0 && Segment is { } segment && ReferenceEquals(TurretFuse.FindKindBelow(segment)?.Type?.NextUpgrade, wanted.TurretPrefab)
            ? DescribeSupply(segment, BaseStep.FindSupply(segment)) : null;

    private bool ForcePurchase(in TurretLevelType wanted, ResourceSet spent)
    {
        if (!FindPlace(wanted, out var slot, out var crateTemplate) || wanted is not { TurretPrefab: { } template, Type: { } type })
            return false;
        slot.BoundItem?.DestroySelf();
        if (crateTemplate is not null)
        {
            var crate = MonoEntityExt.Create(crateTemplate, slot, slot.GetPivot());
            crate.SetItemTemplate(template);
            crate.ItemLevel = wanted.Level;
            crate.MakeSpecial();
        }
        else
        {
            MonoEntityExt.Create(template, slot, slot.GetPivot()).SetSelfLevel(wanted.Level);
        }
        var world = slot.World;
        if (spent.IsAdvert)
            world?.Effects?.SpawnParticleAt(AdwatchBuyParticles, slot.GetPivot().Position);
        world?.ChallengeSystem?.NotifyTurretBuy(type, spent);
        Sound_PurchaseTurret.PlayOrNull();
        // The turret may have been placed behind a building, so a mark shows where it is.
        world?.InstancedReticle?.Nod(slot.Position);
        return true;
    }

    /// <summary>Finds a free slot, or one with a weaker turret than the new one.</summary>
    private bool FindPlace(in TurretLevelType wanted, [NotNullWhen(true)] out ESlotBase? slot, out ECrate? crateTemplate)
    {
        (slot, crateTemplate) = (null, null);
        if (wanted is not { TurretPrefab: { } template, Type: { } type } || FindValidSegmentFor(template) is not { } segment)
            return false;
        crateTemplate = type.CrateTemplate ?? DeliveryCrate;
        slot = SlotFinder.FindBestSlot(segment.Slots, template, crateTemplate);
        if (slot is not null)
            return true;
        slot = SlotFinder.FindLeastImportantSlot(segment.Slots, template, crateTemplate);
        return slot is not null && SlotFinderLogic.ComputeScore(slot.BoundItem) < type.BaseLevel + wanted.Level;
    }

    /// <summary>
    /// Asks the player whether the base shall fuse turrets by itself, and tells him when it has nothing to fuse yet.
    /// </summary>
    internal static async ValueTask OfferAutoFuse(BaseSegment? segment, StoreItem? item, int minutes)
    {
        if (segment is not { StoreContext: { } store } || item is null || !AdvertOffers.RequireAdvert()
            || UIPlay.Instance?.DLG_ConfirmRef is not { } reference || await reference is not { } box)
            return;
        var wait = segment.World?.Play?.TurretFuse?.DescribeWait(segment) is { } reason ? $"\nSo far it would wait. {reason}" : "";
        if (await box.Begin("Auto Fuse",
            $"You can enable Instant Auto-Fuse for {minutes} minutes by watching an advert! It works while you look at this base.{wait}", "Watch")
            && await AdvertOffers.Watch() && segment.IsAlive())
            store.ForceTimedPurchase(item, TimeSpan.FromMinutes(minutes));
    }
}
