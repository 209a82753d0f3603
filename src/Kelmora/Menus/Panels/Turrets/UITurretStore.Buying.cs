using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

// Nothing is taken before there is room for what is bought.
public partial class UITurretStore
{
    public void PurchaseItem(UITurretStoreItem card) => Buy(card).Forget();

    /// <param name="replaced">It goes when that one comes.</param>
    public bool HasRoomFor(UITurretStoreItem card, out TurretType? replaced)
    {
        var isThere = FindPlace(card.Item, out var slot, out _);
        replaced = isThere ? (slot!.BoundItem as ETurret)?.Type : null;
        return isThere;
    }

    /// <summary>Places the turret without asking for money; false when there is no room for it.</summary>
    public bool ForcePurchase(UITurretStoreItem card, ResourceSet spent) => ForcePurchase(card.Item, spent);

    /// <summary>The base fuses by itself for a while, for an advert. Whoever wonders why nothing comes of it is told.</summary>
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
            // The base may have changed during the advert: room is looked for once more.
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

    /// <summary>Says how the first turret of a base can be had for coins: out of two turrets of the base before it.</summary>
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
        // It may have found its place behind a house.
        world?.InstancedReticle?.Nod(slot.Position);
        return true;
    }

    /// <summary>Finds a free slot, or one whose turret counts less than the new one.</summary>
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

    /// <summary>Wherever it is offered, the player hears first what it would wait for.</summary>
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
