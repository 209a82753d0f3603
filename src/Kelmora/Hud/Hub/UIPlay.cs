using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Menus;
using Kelmora.Rendering;
using Kelmora.ScriptingV2;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>
/// The HUD. It knows which view is on and which base or squad it shows, and has the methods by which any part of the game shows
/// something to the player.
/// </summary>
public partial class UIPlay : UIPage, IBaseSafeArea, IExecutionContext, IInstructionCompiler
{
    private const float DisableDelay = 0.3f;

    private static readonly RunValue<UIPlay?> Current = new();

    [NotAuthored] public ConfigurationData Configuration;

    /// <summary>The text "Income".</summary>
    public DynamicText DynamicText = new();

    public UXPlayDispatcher? PlayDispatcher;
    public UIBaseAlarm? BaseSegmentAlarm;
    public UIBarButtons[] BarButtons = [];
    public UIPanelColours[] PanelColours = [];

    /// <summary>The counters that rewards fly to.</summary>
    public UIResourceDisplay[] ResourceDisplays = [];

    public UIModeSelect? ModeSelectUI;
    public CrossSceneReference<UIPremiumStore>? PremiumStoreUI;
    public CrossSceneReference<UIDialogueKv>? DialogueUI;
    public CrossSceneReference<GUICmdPanel>? CommandUI;
    public CrossSceneReference<UIToolTip>? ToolTipUI;
    public CrossSceneReference<UIToolAlert>? ToolAlertUI;
    public CrossSceneReference<UIItemReveal>? ItemRevealRef;
    public CrossSceneReference<UISpecialReveal>? SpecialRevealRef;
    public CrossSceneReference<UIChestReveal>? ChestRevealRef;
    public CrossSceneReference<DLG_Message>? DLG_MessageRef;
    public CrossSceneReference<DLG_Confirm>? DLG_ConfirmRef;
    public CrossSceneReference<DLG_InfoPanel>? DLG_ItemInfoBoxRef;
    public CrossSceneReference<DLG_InfoPanel>? DLG_ItemInfoBoxTinyRef;
    public CrossSceneReference<DLG_Message>? DLG_LoreCache;
    public CrossSceneReference<DLG_BaseSegmentBonus>? BaseBonusesRef;

    /// <summary>The object that is shown in all views but the map and the cinematic.</summary>
    public SceneObject? CommonView;

    public CrossSceneReference<UIHeroEdgeMarker>? HeroEdgeMarker;
    public CrossSceneReference<UIExplorePanel>? ExplorePanel;
    public CrossSceneReference<UIBasePanel>? BasePanel;
    public CrossSceneReference<UIMapView>? MapView;
    public CrossSceneReference<UICinematicPanel>? CinematicView;
    public CrossSceneReference<UIBattle>? BattlePanel;
    public CrossSceneReference<UITutorial>? TutorialUI;
    public CrossSceneReference<UIEntityIcons>? EntityIcons;
    public CrossSceneReference<UITapIndicator>? TapIndicator;
    public CrossSceneReference<UITapIndicator>? ButtonPulse;
    public CrossSceneReference<UIArrowIndicator>? ArrowIndicator;
    public CrossSceneReference<UITwinStick>? TwinStickUI;

    /// <summary>The picture beside the name of a base that was lit.</summary>
    public Sprite? BaseUnlockSprite;

    public UITimer? TimerUI;

    private GUIRoot? _root;

    public UIPlay() => Current.Value = this;

    public enum ViewModes
    {
        None = 0,
        Explore = 1,
        Base = 2,
        Map = 3,
        Cinematic = 4,
    }

    /// <summary>Switches that scripts set. Each is on while its count is above 0.</summary>
    public struct ConfigurationData
    {
        public int DisableBuildingIconsRef;
        public int EnableCrateIconsRef;
    }

    /// <summary>The HUD of the running game; null before its scene is loaded.</summary>
    public static UIPlay? Instance => Current.Value.IsAlive() ? Current.Value : null;

    public Canvas? Canvas { get; private set; }
    public Play? Play { get; private set; }
    public World? World { get; private set; }
    public UXGameInteractionDispatcher? GameDispatcher => PlayDispatcher?.GameInteractions;

    /// <summary>
    /// The part of the screen that no panel covers while a base is viewed. It also counts while the view glides away from a base.
    /// </summary>
    public RectTransform? SafeArea => BasePanel?.GetObjectNoLoad()?.SafeArea;

    /// <summary>The music of the vehicle that the squad drives; null while its panel is closed.</summary>
    public AudioClip? VehicleMusic => ExplorePanel?.GetObjectNoLoad()?.Panel_Vehicle is { IsLive: true } panel ? panel.MusicTrack : null;

    /// <summary>True while a page covers the land, so that clicks and keys are meant for the page.</summary>
    public bool IsCovered => (_root ??= GetAbove<GUIRoot>()) is { IsLandCovered: true };

    /// <summary>True while the player views a base, the map or a cinematic.</summary>
    public bool IsAwayFromSquad => ViewMode is ViewModes.Base or ViewModes.Map or ViewModes.Cinematic;

    public bool IsSomebodySpeaking => DialogueUI?.GetObjectNoLoad()?.GetIsActive() == true;

    /// <summary>
    /// True while the player does something else that must not be interrupted. A closed map counts until it has faded.
    /// </summary>
    private bool IsBusyElsewhere => IsAwayFromSquad || IsCovered || IsSomebodySpeaking || MapView?.GetObjectNoLoad() is { IsLive: true };

    /// <summary>True while the player watches a base during its wave.</summary>
    public bool IsWatchingWave => ViewMode == ViewModes.Base && ActiveSegment is { IsInBattle: true };

    /// <summary>True while the player watches a base that faces the boss of its wave.</summary>
    public bool IsWatchingBeast => ViewMode == ViewModes.Base && ActiveSegment is { IsFacingBeast: true };

    /// <summary>
    /// True while the light of the base that the player looked at last comes on. Nothing may cover that. When the squad has
    /// just raised the beacon, the light is also seen from the squad's view. A lamp that already burned in the saved game doesn't
    /// wake.
    /// </summary>
    public bool IsWatchingLampWake => ActiveSegment is { IsPowered: true, IsModeLoaded: false, TimeSinceMode: < BaseLights.WakeDuration };

    /// <summary>Shows the HUD for a game. Called once, when the game has started.</summary>
    public virtual void InitializeAndShow(Play play)
    {
        SetPlay(play);
        PlayDispatcher?.Initialise(this);
        CommandUI?.ResolveObject(panel => panel?.Initialise(this));
        NavigateToSelf();
        ExplorePanel?.ResolveObjectNoLoad();
        BasePanel?.ResolveObjectNoLoad();
    }

    /// <summary>Opens or closes the panel of a vehicle. Returns the order by which the player steers it.</summary>
    public Task? RegisterVehicle(EVehicle vehicle, bool enable)
    {
        if (ExplorePanel?.ResolveObject() is not { Panel_Vehicle: { } panel } explore)
            return null;
        if (enable)
            panel.Initialise(vehicle);
        explore.RegisterRequirePanel(panel, enable);
        return panel.Joysticks?.RequireTask();
    }

    /// <summary>Lets the HUD fade before it is switched off.</summary>
    public override void Deactivate() => Deactivate_NoDisable();

    /// <summary>Ends a cinematic that can be skipped. False when there is none.</summary>
    public bool SkipCinematic()
    {
        if (ViewMode != ViewModes.Cinematic || CinematicManager.Instance is not { BoundCinematic: { } story } manager || !story.GetIsSkippable())
            return false;
        manager.EndCinematic();
        return true;
    }

    /// <summary>
    /// Goes back one step: skips a cinematic, folds a list, leaves the map, or ends the selection. False when there is nothing to
    /// go back from.
    /// </summary>
    public override bool SendBack()
    {
        if (SkipCinematic())
            return true;
        if (PointerSystem.Current?.Selected?.GetAbove<IFoldOut>()?.FoldAway() == true)
            return true;
        if (ViewMode == ViewModes.Map)
        {
            ToggleMap();
            return true;
        }
        if (World?.Selection is not { Count: > 0 } selection)
            return false;
        selection.Clear();
        return true;
    }

    /// <summary>Refuses two words that only mission scripts may use.</summary>
    CompileResult IInstructionCompiler.Compile(ref TextParser parser, RoutineCompiler compiler)
    {
        foreach (var word in (ReadOnlySpan<string>)["DisableBuildingIcons", "EnableCrateIcons"])
        {
            var ahead = parser;
            if (ahead.Match(word) && ahead.Match("("))
                throw new NotImplementedException($"{word} is a word of missions.");
        }
        return default;
    }

    protected override void OnFirstFrame() => Canvas = GetAbove<Canvas>();
}
