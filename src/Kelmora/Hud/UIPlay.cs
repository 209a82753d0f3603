using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Store;
using Kelmora.Units;
using Task = Kelmora.Units.Task;

namespace Kelmora.Hud;

/// <summary>The page that the game is played on.</summary>
[StandIn]
public class UIPlay : UIPage
{
    public StatusBar? Status;
    public UXPlayDispatcher? PlayDispatcher;
    public CrossSceneReference<DLG_Message>? DLG_MessageRef;
    public CrossSceneReference<DLG_Confirm>? DLG_ConfirmRef;
    public CrossSceneReference<UIEntityIcons>? EntityIcons;
    public CrossSceneReference<GUICmdPanel>? CommandUI;
    public CrossSceneReference<UISpecialReveal>? SpecialRevealRef;

    public enum ViewModes
    {
        None = 0,
        Explore = 1,
        Base = 2,
        Map = 3,
        Cinematic = 4,
    }

    public Play? Play { get; private set; }

    public ViewModes ViewMode { get; protected set; } = ViewModes.Explore;

    /// <summary>What the vehicle that is driven wants to hear, while its panel is open.</summary>
    public virtual AudioClip? VehicleMusic => null;

    /// <summary>Opens the panel of a vehicle when somebody gets in, and closes it. Gives the order by which the player steers.</summary>
    public virtual Task RegisterVehicle(EVehicle vehicle, bool enable) => new TaskDrive();

    public virtual void InitializeAndShow(Play play)
    {
        Play = play;
        NavigateToSelf();
        PlayDispatcher?.Initialise(this);
        Status?.Initialise(play);
    }

    /// <summary>Playing is where going back ends.</summary>
    public override bool SendBack() => false;

    /// <summary>A base may be looked at, or no longer.</summary>
    public virtual void RegisterActiveSegment(BaseSegment segment, bool enable) { }

    /// <summary>Brings a base into view.</summary>
    public virtual void BeginViewSegment(BaseSegment segment) { }

    /// <summary>Presents something new; the format says what it is called.</summary>
    public virtual void ShowRevealDialog(ResourceSet income, string nameFormat) { }

    /// <summary>Whether the base, or whatever else, is what the player looks at. As yet one view shows them all.</summary>
    public virtual bool GetIsViewing(Component component) => true;

    /// <summary>Celebrates a base that was lit from afar.</summary>
    public virtual void ShowBaseActivated(BaseSegment segment) { }

    /// <summary>Presents a turret that the player never had.</summary>
    public virtual void ShowStructureUnlock(MonoEntity entity, float delay) { }

    /// <summary>What the player looks at: the squad, a base, or nothing in particular.</summary>
    public virtual Component? GetActiveComponent() => null;

    public virtual void CloseCommandPanel() { }

    /// <inheritdoc cref="ShowRevealDialog(ResourceSet, string)"/>
    public virtual void ShowRevealDialog(StoreItem item) { }

    /// <summary>The panel of what is selected, once the interface is there.</summary>
    public static async ValueTask<GUICmdPanel?> LoadCommandPanel()
    {
        if (Game.Instance is not { PlayUIRef: { } reference } || await reference is not { CommandUI: { } commands })
            return null;
        return await commands;
    }

    public virtual void ShowMessage(string title, string message) => ShowMessageBox(title, message).Forget();

    public virtual void ShowInsufficientCost(Component? item, ResourceSet cost) =>
        ShowMessage("Insufficient Resource", $"You cannot afford this item. You need {cost}.");

    private async ValueTask ShowMessageBox(string title, string message)
    {
        if (DLG_MessageRef is null)
            return;
        var box = await DLG_MessageRef;
        if (box.IsAlive())
            box.Begin(title, message, null);
    }
}
