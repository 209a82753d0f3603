using System.Threading.Tasks;

namespace Kelmora.Persistence;

// The copy of the saved game in the cloud.
partial class GameSaveLoader
{
    public const string PPCloudKey = "PPCK";

    /// <summary>The key of the cloud slot that is used until the player chooses another one.</summary>
    public const string DefaultCloudKey = "cloud.sav";

    /// <summary>Added to the key of a cloud slot: the slot that keeps a copy of what was replaced there.</summary>
    public const string AsideSuffix = ".bak";

    private static readonly TimeSpan CloudInterval = TimeSpan.FromMinutes(10);

    private DateTime _lastCloudSaveLoadTime = DateTime.MinValue;
    private bool _hasCloudSave;

    /// <summary>The cloud slot in use; null when there is none.</summary>
    public PersistenceAdapter.GameSave? CloudSource { get; private set; }

    public TimeSpan TimeSinceCloudSaveLoad => Clock.UtcNow - _lastCloudSaveLoadTime;

    /// <summary>
    /// Starts to use a cloud slot. When it holds a save, the player is asked first, and that save is copied aside.
    /// Returns false, and changes nothing, when the slot doesn't answer or holds a save of a later version of the game.
    /// </summary>
    public async ValueTask<bool> SuggestCloudSource(string cloudKey)
    {
        if (!await GamesService.LoginAwaiter.Running)
            return false;
        var slot = PersistenceAdapterService.Instance.CreateInstance(cloudKey);
        var data = await slot.ReadData();
        if (!slot.GetReadResult() || IsLater(data))
            return false;
        if (!string.IsNullOrEmpty(data))
        {
            var meta = slot.ReadMeta();
            var box = Game.Instance is { } game ? await game.FindConfirmBox() : null;
            if (box is null || !await box.Begin("Conflict", "Overwrite existing cloud save?", "Accept", isLoss: true))
                return false;
            if (!await CopyAside(cloudKey, data, meta))
                return false;
        }
        SetCloudSource(cloudKey);
        return true;
    }

    /// <summary>
    /// Starts to use a cloud slot. For the key of a copy that was set aside, this is the slot from which the copy was
    /// made.
    /// </summary>
    public void SetCloudSource(string cloudKey)
    {
        cloudKey = cloudKey.Replace(AsideSuffix, "");
        CloudSource = PersistenceAdapterService.Instance.CreateInstance(cloudKey);
        _hasCloudSave = false;
        Preferences.SetString(PPCloudKey, cloudKey);
        Preferences.BeginFlush();
    }

    /// <summary>
    /// Finds the cloud slot again when the options that named it are lost. It is used when it holds a copy of the local
    /// game, or when the local save is lost, too.
    /// </summary>
    public async ValueTask RecoverCloudSource()
    {
        var own = GetPrimarySlot();
        var (isLost, channel) = (own.GetReadData() is "" || !own.GetReadResult(), own.ReadMeta().ChannelKey);
        if (CloudSource is not null || !isLost && string.IsNullOrEmpty(channel) || !await GamesService.LoginAwaiter.Running)
            return;
        var slot = PersistenceAdapterService.Instance.CreateInstance(DefaultCloudKey);
        await slot.ReadData();
        if (isLost || slot.ReadMeta().ChannelKey == channel)
            SetCloudSource(DefaultCloudKey);
    }

    /// <summary>
    /// Moves the save in the cloud slot to the copy beside it, so that the slot is free for the next game.
    /// </summary>
    public static async ValueTask SetCloudAside()
    {
        if (!GamesService.IsLoggedIn || Preferences.GetString(PPCloudKey) is not { Length: > 0 } key)
            return;
        var slot = PersistenceAdapterService.Instance.CreateInstance(key);
        var data = await slot.ReadData();
        if (!string.IsNullOrEmpty(data) && await CopyAside(key, data, slot.ReadMeta()))
            await slot.WriteData(null, default);
    }

    /// <summary>Stops using the cloud slot. The save in it stays.</summary>
    public void ClearCloudSource()
    {
        CloudSource = null;
        Preferences.Delete(PPCloudKey);
        Preferences.BeginFlush();
    }

    protected override void OnCreate()
    {
        if (Preferences.GetString(PPCloudKey) is { Length: > 0 } key)
            SetCloudSource(key);
    }

    /// <summary>
    /// Writes a save to the cloud slot. A save there that is of another game, or of a later moment of this one, is
    /// copied aside first.
    /// </summary>
    private async ValueTask<bool> SaveToCloud(PersistenceAdapter.GameSave cloud, string data, PersistenceAdapter.GameMeta meta)
    {
        if (!_hasCloudSave && Preferences.GetString(PPCloudKey) is { Length: > 0 } key)
        {
            var known = await cloud.ReadData();
            if (!string.IsNullOrEmpty(known) && cloud.ReadMeta() is var there && !there.IsReplacedBy(meta) && !await CopyAside(key, known, there))
                return false;
            // Without an answer from the slot, the next save checks it again.
            _hasCloudSave = cloud.GetReadResult();
        }
        return await cloud.WriteData(data, meta);
    }

    private static async ValueTask<bool> CopyAside(string key, string data, PersistenceAdapter.GameMeta meta)
    {
        var aside = PersistenceAdapterService.Instance.CreateInstance(key + AsideSuffix);
        // If the game is closed before the copy is written, the next run finds the older save still in the slot and
        // copies it then.
        return await aside.ReadData() == data || await aside.WriteData(data, meta);
    }
}
