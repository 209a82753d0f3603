using System.IO;
using System.IO.Compression;
using System.Text;
using System.Threading.Tasks;
using Kelmora.Foundation;

namespace Kelmora.Persistence;

/// <summary>Turns the game into one text and back, and decides where it goes.</summary>
public sealed partial class GameSaveLoader : Component
{
    private static readonly RunValue<bool> BackupState = new();

    private DateTime _lastSaveLoadTime = DateTime.MinValue;
    private bool _isMade = true;

    /// <summary>This run's saves may take the place of the one that it began with.</summary>
    public static bool HasBackup
    {
        get => BackupState.Value;
        set => BackupState.Value = value;
    }

    /// <summary>The last save could not be made, or the disk of this machine refused it.</summary>
    public bool HasSaveFailed { get; private set; }

    public TimeSpan TimeSinceSaveLoad => Clock.UtcNow - _lastSaveLoadTime;

    public PersistenceAdapter.GameSave GetPrimarySlot() => GetBackupSlot(0);

    public PersistenceAdapter.GameSave GetBackupSlot(int id) =>
        PersistenceAdapterPP.Instance.CreateInstance(PersistenceAdapterPP.GetSaveKey(id));

    /// <summary>Always here, and in the cloud when the last time was long enough ago.</summary>
    public ValueTask<bool> SaveGame(ISerializableRoot root) =>
        SaveGame(root, enableLocal: true, enableCloud: TimeSinceCloudSaveLoad.Duration() > CloudInterval);

    /// <summary>
    /// False when the save could not be made or kept: then the last one is still there, and the next call
    /// tries again. The first save of a run moves the old record into the backups in the same commit.
    /// Only the making of it takes place within the call; nobody waits for the disk.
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

    /// <summary>Waits for the disk, which gets another chance to keep what it refused. False when the last save is lost.</summary>
    public bool FinishSaving() => Preferences.Flush() && _isMade;

    /// <summary>None when the root could not be written.</summary>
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
            // Another version of the game may read it.
            HasBackup = false;
            return SaveLoadResult.Failed;
        }
        _lastSaveLoadTime = Clock.UtcNow;
        return SaveLoadResult.Success;
    }

    /// <summary>When the game was saved that a text holds; none where that cannot be read.</summary>
    public static DateTime? ReadTime(string? data) => Read(data, static root =>
    {
        using var play = root.CreateScope("Play");
        return Play.ReadTime(play);
    });

    /// <summary>Whether a text was written by a later version of the game, which this one would misread.</summary>
    public static bool IsLater(string? data) => Read(data, static root =>
    {
        var version = 0u;
        root.SerializeVariant(ref version);
        return version > Play.SerialVersion;
    });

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
            // It is only looked at: whoever loads it is told what is wrong with it.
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
    /// Saves into the player's own slot. Another game that is there moves into the list. False when it could not be kept: then nothing has
    /// changed.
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
    /// Lets a game of the player's list and the one that he plays change places: the next start goes on with it.
    /// False when the disk refuses: then nothing has changed.
    /// </summary>
    /// <param name="key">The slot that it comes from; another save may be there by now.</param>
    public bool Exchange(Game game, string key, string data, PersistenceAdapter.GameMeta meta)
    {
        using var commit = Preferences.Begin();
        if (PersistenceAdapterPP.IsBackup(key) && PersistenceAdapterPP.Instance.CreateInstance(key).GetReadData() == data)
            Preferences.Delete(key);
        if (Game.EnableAutoSave && game.Play.IsLoaded)
        {
            if (SaveGameData(game, out var own) is not { } played)
                return false;
            // What this game did not begin with, because it could not be read, is not replaced by it.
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

    /// <summary>Whether a thing takes part in the save now.</summary>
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
