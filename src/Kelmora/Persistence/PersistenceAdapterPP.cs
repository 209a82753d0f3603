using System.Linq;

namespace Kelmora.Persistence;

/// <summary>
/// Keeps saves on this machine: the game's own, its backups, and the one that the player saved by hand.
/// </summary>
public sealed class PersistenceAdapterPP : PersistenceAdapter, IPersistenceListInterface
{
    public const string CustomKey = "P_Custom";

    private const int LastBackup = 4;

    // Loading a game replaces an older backup only when the list has this many slots.
    private const int LongList = 10;

    public static PersistenceAdapterPP Instance { get; } = new();

    /// <summary>
    /// The key of a slot. 0 is the game's own save, 1 to 4 are its backups, the newest first. Later slots hold saves
    /// that would otherwise have been lost.
    /// </summary>
    public static string GetSaveKey(int slot) => slot == 0 ? "P_Save" : $"P_Backup{slot}";

    /// <summary>True for a backup, which the game may move or replace by itself.</summary>
    public static bool IsBackup([NotNullWhen(true)] string? key) => key?.StartsWith("P_Backup", StringComparison.Ordinal) == true;

    public static bool GetSaveExists(string key) => !string.IsNullOrEmpty(Preferences.GetString(key));

    /// <summary>Whether the list holds a save that can be read, besides the game's own.</summary>
    public static bool HasOlderSave()
    {
        var keys = new List<string>();
        Instance.GetItems(keys);
        return keys.Exists(static key => key != GetSaveKey(0) && IsReadable(key));
    }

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
    /// Moves each save one slot further, up to the first slot that is free or can be replaced. The game's own slot is
    /// then empty, so the new save has to be written in the same commit.
    /// </summary>
    /// <param name="loaded">
    /// The header of the save that the player is loading, or null when the game saves. While loading, more of the older
    /// saves are kept.
    /// </param>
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

    /// <summary>Copies the save made by hand into the backups, so that its slot can be overwritten.</summary>
    public static void KeepCustom()
    {
        if (!GetSaveExists(CustomKey))
            return;
        var room = FindRoom(IsReadable(CustomKey) ? Instance.TryGetMeta(CustomKey) : new(), first: 1);
        Preferences.SetString(GetSaveKey(room), Preferences.GetString(CustomKey));
    }

    private static bool IsReadable(string key) => GameSaveLoader.IsReadable(Instance.CreateInstance(key).GetReadData());

    /// <summary>
    /// Finds the slot that a save can move to: an empty one, or the one whose save is needed least. When all are
    /// needed, it is a new slot at the end.
    /// </summary>
    /// <param name="first">The first slot that may be used.</param>
    private static int FindRoom(GameMeta? loaded, int first = 0)
    {
        var end = Math.Max(CountSlots(), LastBackup + 1);
        var saves = Enumerable.Range(0, end).Select(slot => Instance.TryGetMeta(GetSaveKey(slot))).ToList();
        // A save that can't be read may still have its header. It must not push out those that can.
        var readable = saves.Select((save, slot) => IsReadable(GetSaveKey(slot)) ? save : default).ToList();
        var slots = Enumerable.Range(first, end - first);
        return slots.Where(slot => !GetSaveExists(GetSaveKey(slot)))
            .Concat(slots.Reverse().Where(IsUnplayed))
            .Concat(slots.Reverse().Where(IsCopy))
            .Concat(slots.Reverse().Where(IsReplaced))
            .Append(end)
            .First();

        // The player was told that his own game stays in the list when he loads another.
        bool IsUnplayed(int slot) => saves[slot].IsUnplayed && (slot > 0 || loaded is null);

        bool IsCopy(int slot) => readable.Skip(slot + 1).Append(loaded ?? default).Any(saves[slot].IsCopyOf);

        bool IsReplaced(int slot) => slot > 0 && (loaded is null || end >= LongList)
            && slots.Any(other => other != slot && saves[slot].IsReplacedBy(readable[other]));
    }

    /// <summary>
    /// The number of slots up to the last one with a save. Slots between can be empty, because loading a save clears
    /// its slot.
    /// </summary>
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

        /// <summary>False when there is a record that can't be read: the slot is damaged, not empty.</summary>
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
