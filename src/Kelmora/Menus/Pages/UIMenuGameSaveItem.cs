using System.Threading.Tasks;
using Kelmora.Gui;
using Kelmora.Persistence;

namespace Kelmora.Menus;

/// <summary>One save in the list of <see cref="UIMenuGameSaves"/>.</summary>
public class UIMenuGameSaveItem : Component, IUIItem<UIMenuGameSaves.SaveInstance>
{
    /// <summary>
    /// The texts "Name", "Source", "PlayTime", "Summary", "ChannelKey" and "Time", which is when the game was saved.
    /// </summary>
    public DynamicText DynamicText = new();

    public UIMenuGameSaves? GameSavesUI { get; private set; }
    public UIMenuGameSaves.SaveInstance Item { get; private set; }

    public void Initialise(UIMenuGameSaves.SaveInstance item) => Initialise(item.Source, item.Key);

    public void Initialise(UIMenuGameSaves.Sources source, string? key)
    {
        Item = new(source, key);
        SceneObject.Active = true;
        DynamicText.SetDynamic("Name", SaveNames.Of(key ?? ""));
        DynamicText.SetDynamic("Source", source.ToString());
        ShowMeta();
        ShowTime().Forget();
    }

    public void Load() => GameSavesUI?.LoadSave(this).Forget();

    protected override void OnCreate()
    {
        GameSavesUI = GetAbove<UIMenuGameSaves>();
        ShowMeta();
    }

    private async ValueTask ShowTime()
    {
        var (source, key) = Item;
        if (key is null || GameSavesUI?.GetAdapter(source)?.CreateInstance(key) is not { } slot)
            return;
        var time = GameSaveLoader.ReadTime(await slot.ReadData());
        if (!this.IsAlive() || Item != new UIMenuGameSaves.SaveInstance(source, key))
            return;
        DynamicText.SetDynamic("Time", SaveNames.Of(time));
        DynamicText.Push();
    }

    private void ShowMeta()
    {
        if (Item.Key is not { } key || GameSavesUI is null)
            return;
        var meta = GameSavesUI.GetMeta(Item.Source, key);
        DynamicText.SetDynamic("PlayTime", meta.PlayTime.ToWholeUnits());
        DynamicText.SetDynamic("Summary", meta.Summary ?? "");
        DynamicText.SetDynamic("ChannelKey", meta.ChannelKey ?? "");
        DynamicText.Push();
    }
}
