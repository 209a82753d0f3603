using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>One save in the list of <see cref="UIMenuGameSaves"/>.</summary>
public class UIMenuGameSaveItem : Component, IUIItem<UIMenuGameSaves.SaveInstance>
{
    /// <summary>Shows "Name", "Source", "PlayTime", "Summary" and "ChannelKey".</summary>
    public DynamicText DynamicText = new();

    public UIMenuGameSaves? GameSavesUI { get; private set; }
    public UIMenuGameSaves.SaveInstance Item { get; private set; }

    public void Initialise(UIMenuGameSaves.SaveInstance item) => Initialise(item.Source, item.Key);

    public void Initialise(UIMenuGameSaves.Sources source, string? key)
    {
        Item = new(source, key);
        SceneObject.Active = true;
        DynamicText.SetDynamic("Name", key ?? "");
        DynamicText.SetDynamic("Source", source.ToString());
        ShowMeta();
    }

    public void Load() => GameSavesUI?.LoadSave(this).Forget();

    protected override void OnCreate()
    {
        GameSavesUI = GetAbove<UIMenuGameSaves>();
        ShowMeta();
    }

    private void ShowMeta()
    {
        if (Item.Key is not { } key || GameSavesUI is null)
            return;
        var meta = GameSavesUI.GetMeta(Item.Source, key);
        DynamicText.SetDynamic("PlayTime", meta.PlayTime);
        DynamicText.SetDynamic("Summary", meta.Summary ?? "");
        DynamicText.SetDynamic("ChannelKey", meta.ChannelKey ?? "");
        DynamicText.Push();
    }
}
