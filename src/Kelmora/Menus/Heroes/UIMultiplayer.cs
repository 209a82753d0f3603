using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>The panel of a store that has more than its goods: quests, and heroes for hire. Each has a page of its own.</summary>
public class UIMultiplayer : UICommandPanel
{
    /// <summary>Shows "Name", and as "Cue" what there is.</summary>
    public DynamicText DynamicText = new();

    public CrossSceneReference<UIMPStore>? StoreUI;

    /// <summary>The building that the panel is open for; none while it is open for something else.</summary>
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
        // Until the jetty is mended only the store opens: there the planks are sold.
        (store.GetIsRepaired() ? choose(store) : store)?.ToggleSelf();
        CmdPanel?.CloseCommandPanel();
    }
}
