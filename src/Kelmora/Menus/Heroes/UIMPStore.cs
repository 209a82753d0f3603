using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>What the building sells. One of its items opens the other two tabs.</summary>
public class UIMPStore : UIMPTab
{
    public UIStorePanel? StorePanel;
    public UIQuests? QuestsUI;
    public UIMPHeroes? HeroesUI;

    /// <summary>Once it is bought there are quests and heroes.</summary>
    public StoreItem? DockRepaired;

    public UIMultiplayer? MultiplayerUI { get; private set; }

    public void Initialise(UIMultiplayer panel) => MultiplayerUI = panel;

    public override void Activate()
    {
        base.Activate();
        BindStore();
    }

    /// <summary>Also while another tab is open.</summary>
    public override void BGUpdate()
    {
        base.BGUpdate();
        var isRepaired = GetIsRepaired();
        QuestsUI?.Toggle?.Interactable = isRepaired;
        HeroesUI?.Toggle?.Interactable = isRepaired;
    }

    /// <summary>Whether the other tabs can be used.</summary>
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
