using System.IO;
using System.IO.Compression;
using System.Text;
using System.Threading.Tasks;
using Kelmora.Foundation;

namespace Kelmora.Persistence;

/// <summary>Turns the game into a text and back, and writes that text to the local save and to the cloud.</summary>
public sealed partial class GameSaveLoader : Component
{
    private static readonly RunValue<bool> BackupState = new();

    private DateTime _lastSaveLoadTime = DateTime.MinValue;
    private bool _isMade = true;

    /// <summary>
    /// True when the saves of this run may overwrite the local save. While it is false, the next save first moves the
    /// old one into the backups.
    /// </summary>
    public static bool HasBackup
    {
        get => BackupState.Value;
        set => BackupState.Value = value;
    }

    /// <summary>True when the last save could not be created, or could not be written to the local disk.</summary>
    public bool HasSaveFailed { get; private set; }

    public TimeSpan TimeSinceSaveLoad => Clock.UtcNow - _lastSaveLoadTime;

    public PersistenceAdapter.GameSave GetPrimarySlot() => GetBackupSlot(0);

    public PersistenceAdapter.GameSave GetBackupSlot(int id) =>
        PersistenceAdapterPP.Instance.CreateInstance(PersistenceAdapterPP.GetSaveKey(id));

    /// <summary>Saves on this machine, and also to the cloud when the last save there is old enough.</summary>
    public ValueTask<bool> SaveGame(ISerializableRoot root) =>
        SaveGame(root, enableLocal: true, enableCloud: TimeSinceCloudSaveLoad.Duration() > CloudInterval);

    /// <summary>
    /// Returns false when the save could not be created or written. The previous save then still exists, and the next
    /// call tries again. The first save of a run also moves the previous one into the backups, in the same commit. The
    /// game is turned into text during the call; the disk is written to afterwards.
    /// </summary>
    public async ValueTask<bool> SaveGame(ISerializableRoot root, bool enableLocal, bool enableCloud)
    {
        _lastSaveLoadTime = Clock.UtcNow;
        var data = SaveGameData(root, out var meta);
        _isMade = data is not null;
        HasSaveFailed = !_isMade;
        if (data is null)
            return false;
        var keeping = enableLocal ? SaveLocally(data, meta) : null;
        var isKept = true;
        if (enableCloud && GamesService.IsLoggedIn && CloudSource is { } cloud)
        {
            _lastCloudSaveLoadTime = Clock.UtcNow;
            isKept = await SaveToCloud(cloud, data, meta);
        }
        if (keeping is not null && !await keeping)
        {
            Log.Error("The game could not be saved; the last save is kept.");
            HasSaveFailed = true;
            isKept = false;
        }
        return isKept;
    }

    /// <summary>
    /// Waits until all saves are on the disk, and tries again to write those that failed. Returns false when the last
    /// save is lost.
    /// </summary>
    public bool FinishSaving() => Preferences.Flush() && _isMade;

    /// <summary>Returns the game as text, and the save's header. Null when an error prevented it.</summary>
    public string? SaveGameData(ISerializableRoot root, out PersistenceAdapter.GameMeta meta)
    {
        meta = default;
        try
        {
            using var stream = new MemoryStream();
            using var writer = new JsonBinaryWriter(stream);
            using (var scope = writer.CreateScope("R"))
                root.Serialize(scope, ref meta);
            writer.Flush();
            return Encoding.UTF8.GetString(stream.GetBuffer(), 0, (int)stream.Length);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return null;
        }
    }

    public SaveLoadResult LoadGameData(ISerializableRoot root, string? data, PersistenceAdapter.GameMeta meta)
    {
        if (string.IsNullOrEmpty(data))
            return SaveLoadResult.NoData;
        try
        {
            using var stream = new MemoryStream(Encoding.Latin1.GetBytes(data));
            using var reader = new JsonBinaryReader(stream);
            using var scope = reader.CreateScope("R");
            root.Serialize(scope, ref meta);
        }
        catch (Exception error)
        {
            Log.Message($"Attempted to load\n{data}");
            Log.Exception(error);
            // The next save moves this one into the backups, because another version of the game may be able to read
            // it.
            HasBackup = false;
            return SaveLoadResult.Failed;
        }
        _lastSaveLoadTime = Clock.UtcNow;
        return SaveLoadResult.Success;
    }

    /// <summary>The time at which a save was made; null when the save can't be read.</summary>
    public static DateTime? ReadTime(string? data) => Read(data, static root =>
    {
        using var play = root.CreateScope("Play");
        return Play.ReadTime(play);
    });

    /// <summary>
    /// True when the save was written by a later version of the game, which this version would misread.
    /// </summary>
    public static bool IsLater(string? data) => Read(data, static root =>
    {
        var version = 0u;
        root.SerializeVariant(ref version);
        return version > Play.SerialVersion;
    });

    /// <summary>True when this version of the game can read the save.</summary>
    public static bool IsReadable([NotNullWhen(true)] string? data) => ReadTime(data) is not null && !IsLater(data);

    private static T? Read<T>(string? data, Func<JBScope, T?> read)
    {
        if (string.IsNullOrEmpty(data))
            return default;
        try
        {
            using var stream = new MemoryStream(Encoding.Latin1.GetBytes(data));
            using var reader = new JsonBinaryReader(stream);
            using var root = reader.CreateScope("R");
            return read(root);
        }
        catch (Exception)
        {
            // This only looks into the save. The error is reported when the save is loaded.
            return default;
        }
    }

    public async ValueTask LoadGame(ISerializableRoot root, PersistenceAdapter.GameSave? slot = null)
    {
        slot ??= GetPrimarySlot();
        var data = await slot.ReadData();
        LoadGameData(root, data, slot.ReadMeta());
    }

    public static void CreateBackup() => PersistenceAdapterPP.UpdateBackupChain();

    /// <summary>
    /// Saves into the slot that the player saves to by hand. A save of another game there moves into the list of
    /// backups. Returns false, and changes nothing, when the disk refuses.
    /// </summary>
    public bool SaveByHand(ISerializableRoot root)
    {
        if (SaveGameData(root, out var meta) is not { } data)
            return false;
        using var commit = Preferences.Begin();
        var slot = PersistenceAdapterPP.Instance.CreateInstance(PersistenceAdapterPP.CustomKey);
        if (!slot.ReadMeta().IsReplacedBy(meta))
            PersistenceAdapterPP.KeepCustom();
        slot.WriteData(data, meta);
        return commit.Complete();
    }

    /// <summary>
    /// Makes another save the one that the next start loads, and puts the running game into the list of backups.
    /// Returns false, and changes nothing, when the disk refuses.
    /// </summary>
    /// <param name="key">The slot from which the other save was read. Its content may have changed since.</param>
    public bool Exchange(Game game, string key, string data, PersistenceAdapter.GameMeta meta)
    {
        using var commit = Preferences.Begin();
        if (PersistenceAdapterPP.IsBackup(key) && PersistenceAdapterPP.Instance.CreateInstance(key).GetReadData() == data)
            Preferences.Delete(key);
        if (Game.EnableAutoSave && game.Play.IsLoaded)
        {
            if (SaveGameData(game, out var own) is not { } played)
                return false;
            // When the local save could not be read at the start, it belongs to another game, so it moves into the
            // backups instead of being replaced.
            if (!GetPrimarySlot().ReadMeta().IsReplacedBy(own))
                PersistenceAdapterPP.UpdateBackupChain(own);
            GetPrimarySlot().WriteData(played, own);
        }
        PersistenceAdapterPP.UpdateBackupChain(meta);
        GetPrimarySlot().WriteData(data, meta);
        return commit.Complete();
    }

    public void ClearGame(PersistenceAdapter.GameSave? slot = null)
    {
        _lastSaveLoadTime = Clock.UtcNow;
        (slot ?? GetPrimarySlot()).WriteData(null, default);
    }

    /// <summary>Whether an object is written to the save now.</summary>
    public static bool ShouldSerialize([NotNullWhen(true)] object? item) =>
        item is ISerializable and IFileId { FileId: var id }
        && FileIdExt.IsValidId(id)
        && (item is not ISerializableCondition condition || condition.GetRequiresSerialization());

    public static byte[] CompressData(Stream stream)
    {
        stream.Position = 0;
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest))
            stream.CopyTo(gzip);
        return packed.ToArray();
    }

    private Task<bool> SaveLocally(string data, PersistenceAdapter.GameMeta meta)
    {
        using var commit = Preferences.Begin();
        if (!HasBackup)
            CreateBackup();
        HasBackup = true;
        GetPrimarySlot().WriteData(data, meta);
        return commit.BeginComplete();
    }
}
