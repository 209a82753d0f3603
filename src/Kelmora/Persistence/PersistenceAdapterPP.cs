using System.Linq;

namespace Kelmora.Persistence;

/// <summary>Saves on this machine, in the preference store: the game's own, its backups, and one made by hand.</summary>
public sealed class PersistenceAdapterPP : PersistenceAdapter, IPersistenceListInterface
{
    public const string CustomKey = "P_Custom";

    private const int LastBackup = 4;

    // Loads make the list that long before they take a record from it.
    private const int LongList = 10;

    public static PersistenceAdapterPP Instance { get; } = new();

    /// <summary>0 is the game's own save, 1 to 4 its backups from the newest on; behind them is what there was no other room for.</summary>
    public static string GetSaveKey(int slot) => slot == 0 ? "P_Save" : $"P_Backup{slot}";

    /// <summary>Whether the game itself put it there, and may move it.</summary>
    public static bool IsBackup([NotNullWhen(true)] string? key) => key?.StartsWith("P_Backup", StringComparison.Ordinal) == true;

    public static bool GetSaveExists(string key) => !string.IsNullOrEmpty(Preferences.GetString(key));

    public override GameSave CreateInstance(string key) => new PPInstance(key);
    public override ListAwaiter GetSaves() => new(this, 0);

    public override GameMeta TryGetMeta(string key)
    {
        var record = Preferences.GetString(key);
        return UnpackMeta(record, GetMetaRange(record));
    }

    public bool GetTaskComplete(int taskId) => true;
    public void RegisterCallback(int taskId, Action continuation) => throw new NotImplementedException();

    public void GetItems(ICollection<string> items)
    {
        var count = CountSlots();
        for (var slot = 0; slot < count; slot++)
            if (GetSaveExists(GetSaveKey(slot)))
                items.Add(GetSaveKey(slot));
        if (GetSaveExists(CustomKey))
            items.Add(CustomKey);
    }

    /// <summary>
    /// Moves each record one backup further, up to the first empty slot, and leaves the game's own slot empty:
    /// call it in one commit with the writing of the new record.
    /// </summary>
    /// <param name="loaded">That record, when the player loads it: a game that nobody played makes room first, then a copy of it, and the
    /// list grows before it loses another.</param>
    public static void UpdateBackupChain(GameMeta? loaded = null)
    {
        string? carried = null;
        var end = FindRoom(loaded);
        for (var slot = 0; slot <= end; slot++)
        {
            var key = GetSaveKey(slot);
            var old = Preferences.GetString(key);
            Preferences.SetString(key, carried);
            carried = old;
        }
        Preferences.Flush();
    }

    /// <summary>Puts what was saved by hand into the list, too, so that something else may take its place.</summary>
    public static void KeepCustom()
    {
        if (GetSaveExists(CustomKey))
            Preferences.SetString(GetSaveKey(FindRoom(Instance.TryGetMeta(CustomKey), first: 1)), Preferences.GetString(CustomKey));
    }

    /// <summary>
    /// The first empty slot, else the one whose record is missed least. The list grows before it loses the one in which a game was
    /// played longest.
    /// </summary>
    /// <param name="first">What is before that slot stays.</param>
    private static int FindRoom(GameMeta? loaded, int first = 0)
    {
        var end = Math.Max(CountSlots(), LastBackup + 1);
        var saves = Enumerable.Range(0, end).Select(slot => Instance.TryGetMeta(GetSaveKey(slot))).ToList();
        var slots = Enumerable.Range(first, end - first);
        return slots.Where(slot => !GetSaveExists(GetSaveKey(slot)))
            .Concat(slots.Reverse().Where(IsUnplayed))
            .Concat(slots.Reverse().Where(IsCopy))
            .Concat(slots.Reverse().Where(IsReplaced))
            .Append(end)
            .First();

        // Who loads another game was told that his own stays.
        bool IsUnplayed(int slot) => saves[slot].IsUnplayed && (slot > 0 || loaded is null);

        bool IsCopy(int slot) => saves.Skip(slot + 1).Append(loaded ?? default).Any(saves[slot].IsCopyOf);

        bool IsReplaced(int slot) => slot > 0 && (loaded is null || end >= LongList)
            && slots.Any(other => other != slot && saves[slot].IsReplacedBy(saves[other]));
    }

    /// <summary>Counts the slots up to the last record, behind which there are only empty ones. What was loaded leaves one between others.</summary>
    private static int CountSlots()
    {
        var count = 0;
        for (var slot = 0; slot < count + LongList; slot++)
            if (GetSaveExists(GetSaveKey(slot)))
                count = slot + 1;
        return count;
    }

    public sealed class PPInstance(string key) : GameSave
    {
        private bool _isKept = true;

        public string Key { get; } = key;

        public override string? GetReadData()
        {
            var record = Preferences.GetString(Key);
            return GetPayload(record, GetMetaRange(record));
        }

        /// <summary>A record that is there and cannot be read is a broken one, not an empty slot.</summary>
        public override bool GetReadResult() => !Preferences.Has(Key) || Preferences.GetString(Key) is not null;

        public override GameMeta ReadMeta() => Instance.TryGetMeta(Key);

        public override WriteAwaiter WriteData(string? data, GameMeta meta)
        {
            if (data is null)
                Preferences.Delete(Key);
            else
                Preferences.SetString(Key, PackData(data, meta));
            _isKept = Preferences.Flush();
            return new WriteAwaiter(this);
        }

        public override bool GetWriteResult() => _isKept;
    }
}
