using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora;

public sealed partial class Play
{
    // A purchase list applies each tier in turn, so a forged count must not hold up the game.
    private const int MostTiers = 1_000_000;

    // What is saved of an amount, at least.
    private const double SmallestAmount = 0.01;

    // Before this one, documents did not say in which form their game began.
    private const uint FirstWithInitialVersion = 6;

    /// <summary>
    /// The game's part of the save. Amounts and purchases are read to their end before any of them is
    /// applied, so that a record that fails late leaves nothing of itself in a fresh game.
    /// </summary>
    public void Serialize(JBScope scope)
    {
        using var load = new LoadScope(this);
        if (scope.IsReading)
            Squad?.ClearTasks();

        var clock = CurrentTime;
        var version = InitialVersion;
        using (var stats = scope.CreateScope("Stats"))
            SerializeStats(stats, ref clock, ref version);

        var amounts = new List<(ResourceItemBase Item, double Amount)>();
        using (var resources = scope.CreateScope("R"))
            SerializeAmounts(resources, amounts);

        var purchases = new List<StoreContext.PurchaseInstance>();
        using (var store = scope.CreateScope("Store"))
            Serialize(Store_Play, store, purchases);

        var inventory = new List<StoreContext.PurchaseInstance>();
        using (var items = scope.CreateScope("Inventory"))
            Serialize(Store_Inventory, items, inventory);

        if (scope.IsReading)
        {
            CurrentTime = clock;
            InitialVersion = version;
            foreach (var (item, amount) in amounts)
                item.SetAmount(amount);
            Store_Play?.OverwritePurchases(purchases);
            Store_Inventory?.OverwritePurchases(inventory);
        }

        using (var world = scope.CreateScope("World"))
            World?.Serialize(world);

        if (!scope.IsReading)
            return;
        // The record is in force by now: what fails here is no reason to throw it away.
        try
        {
            if (Camera?.GetFollowTarget() is not null)
                Camera.CentreOnPoint();
            World?.ChallengeSystem?.PushChallengeStats();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>Writes a store's purchases, or puts those of the save in their place.</summary>
    public static void Serialize(StoreContext context, JBScope scope)
    {
        var read = new List<StoreContext.PurchaseInstance>();
        Serialize(context, scope, read);
        if (scope.IsReading)
            context.OverwritePurchases(read);
    }

    /// <summary>Writes a store's purchases, or reads them into the list.</summary>
    private static void Serialize(StoreContext? context, JBScope scope, List<StoreContext.PurchaseInstance> read)
    {
        if (context is null || !scope.IsValid)
            return;
        if (scope.IsWriting)
        {
            foreach (var purchase in context.Purchases)
                WritePurchase(context, scope, purchase);
            string? end = "";
            scope.Serialize(ref end);
            return;
        }
        while (scope.CanReadOrWrite())
        {
            string? id = null;
            scope.Serialize(ref id);
            if (string.IsNullOrEmpty(id))
                return;
            var tiers = 0;
            scope.SerializeVariant(ref tiers);
            if (context.GetItemByFileId(id) is not { } item)
                Log.Error($"Failed to find item {id}");
            else if (!item.IsForATime)
                read.Add(new StoreContext.PurchaseInstance(item, Math.Clamp(tiers, 0, MostTiers)));
        }
    }

    private static void WritePurchase(StoreContext context, JBScope scope, StoreContext.PurchaseInstance purchase)
    {
        var id = purchase.Item.FileId;
        if (id == FileIdExt.InvalidId)
            return;
        if (!FileIdExt.IsValidId(id))
        {
            Log.Error($"Item {purchase.Item} does not have a valid file id and cannot be saved.", purchase.Item);
            return;
        }
        if (context.GetItemByFileId(id!) is null)
            Log.Error($"Item {purchase.Item} was not found in store {context}!");
        var tiers = purchase.TiersPurchased;
        scope.Serialize(ref id);
        scope.SerializeVariant(ref tiers);
    }

    /// <summary>Up to when the world had lived that the scope holds.</summary>
    public static DateTime? ReadTime(JBScope scope)
    {
        if (!scope.IsValid)
            return null;
        var (time, version) = (default(DateTime), 0u);
        using (var stats = scope.CreateScope("Stats"))
            SerializeStats(stats, ref time, ref version);
        return time == default ? null : time;
    }

    private static void SerializeStats(JBScope scope, ref DateTime clock, ref uint version)
    {
        if (!scope.IsValid)
            return;
        var seconds = (uint)((clock - Epoch).Ticks / TimeSpan.TicksPerSecond);
        if (scope.Serialize(ref seconds))
            clock = Epoch + TimeSpan.FromSeconds(seconds);
        if (scope.Version < FirstWithInitialVersion)
            version = scope.Version;
        else if (scope.CanReadOrWrite())
            scope.SerializeVariant(ref version);
    }

    private void SerializeAmounts(JBScope scope, List<(ResourceItemBase Item, double Amount)> read)
    {
        if (scope.IsWriting)
        {
            foreach (var item in Resources)
            {
                if (!FileIdExt.IsValidId(item.FileId))
                    continue;
                // A large amount has more digits than a field: what one lacks follows in another, and they are added up.
                var rest = item.Amount;
                do
                {
                    var id = item.FileId;
                    var amount = (float)rest;
                    scope.SerializeB128(ref id);
                    scope.Serialize(ref amount);
                    rest -= amount;
                }
                while (Math.Abs(rest) >= SmallestAmount);
            }
            return;
        }
        while (scope.CanReadOrWrite())
        {
            string? id = null;
            float amount = 0;
            scope.SerializeB128(ref id);
            if (!scope.Serialize(ref amount))
                return;
            if (!float.IsFinite(amount))
            {
                Log.Error($"[LOAD] The saved amount of {id} is no number; it is left as it was.");
                continue;
            }
            foreach (var item in Resources)
                if (item.FileId == id)
                    Add(item, amount);
        }

        void Add(ResourceItemBase item, double amount)
        {
            var known = read.FindIndex(entry => ReferenceEquals(entry.Item, item));
            if (known < 0)
                read.Add((item, amount));
            else
                read[known] = (item, read[known].Amount + amount);
        }
    }
}
