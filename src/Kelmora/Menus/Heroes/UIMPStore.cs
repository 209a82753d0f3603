using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>The tab with the goods of the building. One of them unlocks the other two tabs.</summary>
public class UIMPStore : UIMPTab
{
    public UIStorePanel? StorePanel;
    public UIQuests? QuestsUI;
    public UIMPHeroes? HeroesUI;

    /// <summary>The item that unlocks the tabs for quests and heroes.</summary>
    public StoreItem? DockRepaired;

    public UIMultiplayer? MultiplayerUI { get; private set; }

    public void Initialise(UIMultiplayer panel) => MultiplayerUI = panel;

    public override void Activate()
    {
        base.Activate();
        BindStore();
    }

    /// <summary>Updates the toggles of the other tabs, even while this tab is closed.</summary>
    public override void BGUpdate()
    {
        base.BGUpdate();
        var isRepaired = GetIsRepaired();
        QuestsUI?.Toggle?.Interactable = isRepaired;
        HeroesUI?.Toggle?.Interactable = isRepaired;
    }

    /// <summary>Whether the item that unlocks the other tabs was bought.</summary>
    public bool GetIsRepaired() => GetIsRepaired(StorePanel?.Store ?? MultiplayerUI?.Building?.StoreContext);

    public bool GetIsRepaired(StoreContext? store) => DockRepaired is null || store is null || DockRepaired.GetIsPurchased(store, 0);

    private void BindStore()
    {
        if (StorePanel is not { } panel)
            return;
        if (MultiplayerUI?.Building is { } building && building.IsAlive())
            panel.Initialise(building.StoreContext, building.Mask);
        else
            panel.Initialise(StoreManager.Instance.IsAlive() ? StoreManager.Instance.Default : null, 0);
    }
}
