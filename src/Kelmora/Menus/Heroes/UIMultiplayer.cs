using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>The panel of a store that also has quests, and heroes for hire. Each opens a page of its own.</summary>
public class UIMultiplayer : UICommandPanel
{
    /// <summary>The texts "Name" and "Cue", which says what the store offers.</summary>
    public DynamicText DynamicText = new();

    public CrossSceneReference<UIMPStore>? StoreUI;

    /// <summary>The building that the panel is open for; null while it is open for another entity.</summary>
    public EBuildingStore? Building { get; private set; }

    public override void InitialiseAndShow(Component? component)
    {
        base.InitialiseAndShow(component);
        Building = component as EBuildingStore;
        DynamicText.SetDynamic("Name", Building?.Name ?? component?.SceneObject.Name ?? "");
        var isRepaired = StoreUI?.ResolveObject() is { } store && store.GetIsRepaired(Building?.StoreContext);
        DynamicText.SetDynamic("Cue", isRepaired ? "Heroes for hire, and a list of odd jobs." : "Planks for the jetty. Once it is mended: heroes for hire.");
        DynamicText.Push();
    }

    public void OpenStore() => Toggle(static store => store).Forget();
    public void OpenQuests() => Toggle(static store => store.QuestsUI).Forget();
    public void OpenHeroes() => Toggle(static store => store.HeroesUI).Forget();

    private async ValueTask Toggle(Func<UIMPStore, UIPage?> choose)
    {
        if (StoreUI is null || await StoreUI is not { } store)
            return;
        store.Initialise(this);
        // Until the jetty is repaired, only the store opens, where the item for the repair is sold.
        (store.GetIsRepaired() ? choose(store) : store)?.ToggleSelf();
        CmdPanel?.CloseCommandPanel();
    }
}
