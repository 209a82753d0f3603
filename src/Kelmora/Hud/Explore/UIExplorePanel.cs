using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>
/// The panel over the land while the player steers the squad: the mission, the way to it, and the hero's weapons and abilities.
/// </summary>
public sealed partial class UIExplorePanel : UIPlayComponent
{
    private const float AlmostRespawned = 5;

    public Toggle? ToggleAutoFire;
    public Button? BtnEnterBaseSegment;

    /// <summary>The lists from which the hero chooses weapons and abilities.</summary>
    public UIStoreQSPanel[] QSPanels = [];

    public UIMissionsMissionItem? CurrentMission;

    /// <summary>The button that opens the list of missions beside it.</summary>
    public RectTransform? MissionSelectButton;

    public UIMissionsSelectorPanel? MissionSelect;
    public SceneObject? MissionComplete;
    public UIButtonPrompts? ButtonPrompts;
    public RectTransform? RT_BottomBar;

    /// <summary>The half width of the ribbon to the mission, in metres.</summary>
    public float PathWidth = 0.8f;

    /// <summary>The icon where the ribbon to the mission leaves the screen.</summary>
    public RectTransform? MissionAutoIcon;

    public SceneObject? RespawnGO;
    public Slider? RespawnSlider;

    /// <summary>The text "Who", the name of the fallen soldier.</summary>
    public DynamicText? RespawnText;

    /// <summary>The lower panel that is shown while no other one is required.</summary>
    public Component? Panel_Soldier;

    public UIVehiclePanel? Panel_Vehicle;

    private readonly List<Component> _activePanelStack = [];
    private TimedEvent<Component> _previousPanel;
    private BaseSegment? _hoverBaseSegment;
    private DLG_Confirm? _respawnQuestion;

    public Squad? ActiveSquad => PlayUI?.ActiveSquad;
    public Component? ActivePanel => _activePanelStack is [.., var last] ? last : Panel_Soldier;

    /// <summary>Requires a lower panel, or no longer. The latest one that is required is shown.</summary>
    public void RegisterRequirePanel(Component panel, bool enable)
    {
        var old = ActivePanel;
        if (enable)
            _activePanelStack.Add(panel);
        else
            _activePanelStack.RemoveLast(panel);
        if (ReferenceEquals(old, ActivePanel))
            return;
        if (_previousPanel.Value.IsAlive())
            _previousPanel.Value.SceneObject.Active = false;
        _previousPanel.Set(old);
        if (ActivePanel is { } next)
            next.SceneObject.Active = true;
        UpdatePanels();
    }

    /// <summary>
    /// Enters the base in the middle of the view, else the one where the squad stands, else the last one viewed.
    /// </summary>
    public void EnterBaseMode()
    {
        if ((_hoverBaseSegment ?? ActiveSquad?.Leader?.StandingInSegment ?? PlayUI?.ActiveSegment) is { } segment)
            PlayUI?.BeginViewSegment(segment);
    }

    public void AutoFire_Changed(bool isOn)
    {
        if ((ActiveSquad ?? Play?.Squad) is { } squad)
            squad.DisableAutoAttack = !isOn;
    }

    public void SquadAutoPathToMission()
    {
        if (CurrentMission is { Item: { IsValid: true } mission } row)
            PlayUI?.Follow(mission, row);
    }

    public void ReturnSquadToBase()
    {
        ActiveSquad?.SetMission(null, true);
        ActiveSquad?.ReturnToBase();
    }

    public void ToggleMissions()
    {
        if (MissionSelect is null)
            return;
        if (MissionSelect.IsShowing)
            MissionSelect.Hide();
        else if (MissionSelectButton is not null)
            MissionSelect.BeginShowing(MissionSelectButton);
    }

    public void BeginAdwatchRespawn() => RespawnForAdvert().Forget();

    protected override void OnFirstFrame()
    {
        if (ToggleAutoFire is not null)
        {
            ToggleAutoFire.Changed += AutoFire_Changed;
            ToggleAutoFire.SetWithoutEvent((ActiveSquad ?? Play?.Squad) is not { DisableAutoAttack: true });
        }
        if (CurrentMission is not null)
            CurrentMission.SceneObject.Active = false;
    }

    /// <summary>Brings the fallen soldiers back after an advert, even when the advert failed.</summary>
    private async ValueTask RespawnForAdvert()
    {
        if (ActiveSquad is not { } squad || squad.GetMostDeadSoldier() is not { IsDead: true } soldier || PlayUI is not { } hud)
            return;
        if (ESoldier.RespawnDuration - soldier.TimeSinceHitPointChange < AlmostRespawned)
        {
            hud.ShowMessage("Respawn", $"{soldier.Name} will be up again very soon.");
            return;
        }
        if (hud.DLG_ConfirmRef is not { } reference || await reference is not { } box)
            return;
        // An advert may become ready while the player reads that there is none, so this is decided before the question.
        var isOffered = AdvertOffers.IsReady;
        _respawnQuestion = box;
        var isWanted = await (isOffered
            ? box.Begin("Respawn", $"Watch an advert while you wait; {soldier.Name} is up again when it finishes.", "Watch")
            : box.Begin("Respawn", $"No advert is on just now; {soldier.Name} gets up without one.", "Get up"));
        _respawnQuestion = null;
        if (!isWanted)
            return;
        if (isOffered && Game.Instance?.AdvertManager is { } adverts)
            await adverts.BeginAdWatch();
        if (squad.IsAlive())
            squad.ForceRespawn();
    }
}
