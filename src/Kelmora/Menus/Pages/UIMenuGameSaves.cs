using System.Threading.Tasks;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Persistence;

namespace Kelmora.Menus;

/// <summary>Lists all saves, those on this machine first. The player can load any of them, and save by hand.</summary>
public partial class UIMenuGameSaves : UIMainMenuPage
{
    /// <summary>
    /// The template of the rows for saves on this machine. <see cref="CloudItemTemplate"/> is for those in the cloud.
    /// </summary>
    public UIMenuGameSaveItem? LocalItemTemplate;
    public UIMenuGameSaveItem? CloudItemTemplate;

    /// <summary>Shown while the list is loading.</summary>
    public Image? LoadingSpinner;

    public CrossSceneReference<DLG_Confirm>? ConfirmDialogue;

    /// <summary>The background whose colour shows whether a cloud slot is in use.</summary>
    public Image? CloudSaveBG;

    public Color CloudSaveActive = new(0, 1, 0);
    public Color CloudSaveInactive = new(0, 0, 1);

    private readonly List<string> _keys = [];
    private UIItemBinding<SaveInstance, UIMenuGameSaveItem>? _items;
    private TimedEvent _loading;
    private (bool HasBackup, bool IsLoggedIn) _listed;

    public enum Sources
    {
        Local = 0,
        Cloud = 1,
    }

    /// <summary>A save: where it is kept, and its key there.</summary>
    public readonly record struct SaveInstance(Sources Source, string? Key);

    public override void Activate()
    {
        base.Activate();
        _items ??= [];
        LocalItemTemplate?.SceneObject.Active = false;
        CloudItemTemplate?.SceneObject.Active = false;
        RefreshSlots().Forget();
    }

    public virtual PersistenceAdapter? GetAdapter(Sources source) => source switch
    {
        Sources.Local => PersistenceAdapterPP.Instance,
        Sources.Cloud => PersistenceAdapterService.Instance,
        _ => null,
    };

    /// <summary>The header of a save, which is read without loading the save.</summary>
    public PersistenceAdapter.GameMeta GetMeta(Sources source, string key) => GetAdapter(source)?.TryGetMeta(key) ?? default;

    public async ValueTask RefreshSlots()
    {
        _loading.Set();
        _listed = (GameSaveLoader.HasBackup, GamesService.IsLoggedIn);
        Log.Message("[SAV] Refreshing Saves");
        try
        {
            await UpdateItems(Sources.Local);
            await UpdateItems(Sources.Cloud);
        }
        finally
        {
            _loading.Clear();
        }
    }

    public async ValueTask UpdateItems(Sources source)
    {
        if (GetAdapter(source) is not { } adapter)
            return;
        var list = await adapter.GetSaves();
        if (!this.IsAlive() || _items is null)
            return;
        _keys.Clear();
        list.GetSaves(_keys);
        var index = 0;
        while (index < _items.Count && _items[index].Item.Source < source)
            index++;
        foreach (var key in _keys)
        {
            var slot = new SaveInstance(source, key);
            if (_items.ReorderItem(index, slot))
                _items[index].Initialise(slot);
            else if ((source == Sources.Local ? LocalItemTemplate : CloudItemTemplate) is { } template)
                _items.CreateItemAt(index, slot, template);
            else
                continue;
            index++;
        }
        var end = index;
        while (end < _items.Count && _items[end].Item.Source == source)
            end++;
        _items.ClearRange(index, end);
        for (var i = 1; i < _items.Count; i++)
            _items[i].Transform.PlaceBefore(_items[i - 1].Transform.SiblingIndex + 1);
    }

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        Spin();
        // The list changes when this run of the game first saves, and when the player signs in or out.
        if (_listed != (GameSaveLoader.HasBackup, GamesService.IsLoggedIn))
            RefreshSlots().Forget();
        CloudSaveBG?.Color = Game.Instance?.SaveLoader.CloudSource is null ? CloudSaveInactive : CloudSaveActive;
    }

    /// <summary>Turns the loading spinner by half turns, with a pause after each.</summary>
    private void Spin()
    {
        if (LoadingSpinner is null)
            return;
        LoadingSpinner.Enabled = _loading.IsSet;
        var beat = _loading.IsSet ? 4 * MathF.PI * (float)(Clock % 1) : 0;
        LoadingSpinner.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, (beat - MathF.Sin(beat)) / 2);
    }
}
