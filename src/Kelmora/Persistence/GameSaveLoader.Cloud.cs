using System.Threading.Tasks;

namespace Kelmora.Persistence;

// The second copy, in the cloud.
partial class GameSaveLoader
{
    public const string PPCloudKey = "PPCK";

    /// <summary>The cloud slot of who never chose another.</summary>
    public const string DefaultCloudKey = "cloud.sav";

    /// <summary>Added to the key of a cloud slot, to keep there what another game took the place of.</summary>
    public const string AsideSuffix = ".bak";

    private static readonly TimeSpan CloudInterval = TimeSpan.FromMinutes(10);

    private DateTime _lastCloudSaveLoadTime = DateTime.MinValue;
    private bool _hasCloudSave;

    /// <summary>The cloud slot in use; none while none is known.</summary>
    public PersistenceAdapter.GameSave? CloudSource { get; private set; }

    public TimeSpan TimeSinceCloudSaveLoad => Clock.UtcNow - _lastCloudSaveLoadTime;

    /// <summary>
    /// Takes a cloud slot into use; the player is asked before it replaces another save, and that one is copied aside.
    /// A slot that does not answer, or that only a later version can read, is left alone: it may hold the player's game.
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

    /// <summary>A game whose copy was set aside goes on in the slot that it came from.</summary>
    public void SetCloudSource(string cloudKey)
    {
        cloudKey = cloudKey.Replace(AsideSuffix, "");
        CloudSource = PersistenceAdapterService.Instance.CreateInstance(cloudKey);
        _hasCloudSave = false;
        Preferences.SetString(PPCloudKey, cloudKey);
        Preferences.BeginFlush();
    }

    /// <summary>
    /// The options name the cloud slot. Where they were lost, the copy of this machine's game is found again, also when that is lost with
    /// them.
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

    /// <summary>The copy of a game that is given up makes room for the next one's, and stays beside it.</summary>
    public static async ValueTask SetCloudAside()
    {
        if (!GamesService.IsLoggedIn || Preferences.GetString(PPCloudKey) is not { Length: > 0 } key)
            return;
        var slot = PersistenceAdapterService.Instance.CreateInstance(key);
        var data = await slot.ReadData();
        if (!string.IsNullOrEmpty(data) && await CopyAside(key, data, slot.ReadMeta()))
            await slot.WriteData(null, default);
    }

    /// <summary>Lets go of the cloud slot, and of what is in it, until the player wants one again.</summary>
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

    /// <summary>Saves to the cloud. What is there of another game, or of a later moment of this one, is kept beside the new save.</summary>
    private async ValueTask<bool> SaveToCloud(PersistenceAdapter.GameSave cloud, string data, PersistenceAdapter.GameMeta meta)
    {
        if (!_hasCloudSave && Preferences.GetString(PPCloudKey) is { Length: > 0 } key)
        {
            var known = await cloud.ReadData();
            if (!string.IsNullOrEmpty(known) && cloud.ReadMeta() is var there && !there.IsReplacedBy(meta) && !await CopyAside(key, known, there))
                return false;
            // Without an answer it is asked again next time.
            _hasCloudSave = cloud.GetReadResult();
        }
        return await cloud.WriteData(data, meta);
    }

    private static async ValueTask<bool> CopyAside(string key, string data, PersistenceAdapter.GameMeta meta)
    {
        var aside = PersistenceAdapterService.Instance.CreateInstance(key + AsideSuffix);
        // Who closes the game does not wait for the copy, and what was to follow it; the next run finds it there and goes on.
        return await aside.ReadData() == data || await aside.WriteData(data, meta);
    }
}
