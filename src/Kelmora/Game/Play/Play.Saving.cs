using Kelmora.Foundation;
using Kelmora.Store;

namespace Kelmora;

public sealed partial class Play
{
    // The most purchases of one item that are accepted from a save. They are applied one by one, so a forged
    // count could block the game.
    private const int MostTiers = 1_000_000;

    // A remainder smaller than this isn't saved.
    private const double SmallestAmount = 0.01;

    // The first version whose saves tell in which version their game was begun.
    private const uint FirstWithInitialVersion = 6;

    /// <summary>
    /// Writes or reads the game's part of the save. Amounts and purchases are applied only when all of them have been
    /// read, so that an error before that leaves a new game unchanged.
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
        // The save has been applied, so an error here must not make the loading fail.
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

    /// <summary>Writes the purchases of a store, or replaces them with those of the save.</summary>
    public static void Serialize(StoreContext context, JBScope scope)
    {
        var read = new List<StoreContext.PurchaseInstance>();
        Serialize(context, scope, read);
        if (scope.IsReading)
            context.OverwritePurchases(read);
    }

    /// <summary>Writes the purchases of a store, or reads them into the list without applying them.</summary>
    private static void Serialize(StoreContext? context, JBScope scope, List<StoreContext.PurchaseInstance> read)
    {
        if (context is null || !scope.IsValid)
            return;
        if (scope.IsWriting)
        {
            foreach (var purchase in context.Purchases)
                WritePurchase(context, scope, purchase);
            var end = "";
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

    /// <summary>The date and time up to which the saved world was simulated; null when the save doesn't tell.</summary>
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
                // A float has too few digits for a large amount. The remainder follows in further entries,
                // and reading adds them up.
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
