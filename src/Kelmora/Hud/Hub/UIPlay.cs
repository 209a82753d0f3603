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
/// What lies over the land while it is played, and the way to all of it: which view is on, which base or squad is looked at,
/// and the calls by which any part of the game shows something to the player.
/// </summary>
public partial class UIPlay : UIPage, IBaseSafeArea, IExecutionContext, IInstructionCompiler
{
    private const float DisableDelay = 0.3f;

    private static readonly RunValue<UIPlay?> Current = new();

    [NotAuthored] public ConfigurationData Configuration;

    /// <summary>Shows "Income".</summary>
    public DynamicText DynamicText = new();

    public UXPlayDispatcher? PlayDispatcher;
    public UIBaseAlarm? BaseSegmentAlarm;
    public UIBarButtons[] BarButtons = [];
    public UIPanelColours[] PanelColours = [];

    /// <summary>The counters to which rewards fly.</summary>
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

    /// <summary>There in all views but the map and the cinematic.</summary>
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

    /// <summary>Stands beside the name of a base that was lit.</summary>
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

    /// <summary>Switches that scripts hold; each is on while its count is above 0.</summary>
    public struct ConfigurationData
    {
        public int DisableBuildingIconsRef;
        public int EnableCrateIconsRef;
    }

    /// <summary>The one of this run; none before its scene is there.</summary>
    public static UIPlay? Instance => Current.Value.IsAlive() ? Current.Value : null;

    public Canvas? Canvas { get; private set; }
    public Play? Play { get; private set; }
    public World? World { get; private set; }
    public UXGameInteractionDispatcher? GameDispatcher => PlayDispatcher?.GameInteractions;

    /// <summary>The part of the screen in which a base is seen whole.</summary>
    public RectTransform? SafeArea => BasePanel?.GetObjectNoLoad() is { SceneObject.IsLive: true } panel ? panel.SafeArea : null;

    /// <summary>What the vehicle that is driven wants to hear, while its panel is open.</summary>
    public AudioClip? VehicleMusic => ExplorePanel?.GetObjectNoLoad()?.Panel_Vehicle is { IsLive: true } panel ? panel.MusicTrack : null;

    /// <summary>A page lies over the land: the hands are for it, and not for what is below.</summary>
    public bool IsCovered => (_root ??= GetAbove<GUIRoot>()) is { IsLandCovered: true };

    /// <summary>The player looks at a base, the map or a story.</summary>
    public bool IsAwayFromSquad => ViewMode is ViewModes.Base or ViewModes.Map or ViewModes.Cinematic;

    public bool IsSomebodySpeaking => DialogueUI?.GetObjectNoLoad()?.GetIsActive() == true;

    /// <summary>Whether the player does something else, from which what the squad comes to would take him. A map that he shut has to fade first.</summary>
    private bool IsBusyElsewhere => IsAwayFromSquad || IsCovered || IsSomebodySpeaking || MapView?.GetObjectNoLoad() is { IsLive: true };

    /// <summary>The base that is looked at holds a wave off.</summary>
    public bool IsWatchingWave => ViewMode == ViewModes.Base && ActiveSegment is { IsInBattle: true };

    /// <summary>Whether the base that is looked at faces the beast of its wave.</summary>
    public bool IsWatchingBeast => ViewMode == ViewModes.Base && ActiveSegment is { IsFacingBeast: true };

    /// <summary>Whether the lamp of the base that is looked at wakes. Nothing lies over that until its light has run to the rim.</summary>
    public bool IsWatchingLampWake => ViewMode == ViewModes.Base && ActiveSegment is { IsPowered: true, TimeSinceMode: < BaseLights.WakeDuration };

    /// <summary>Called once, when the game has started.</summary>
    public virtual void InitializeAndShow(Play play)
    {
        SetPlay(play);
        PlayDispatcher?.Initialise(this);
        CommandUI?.ResolveObject(panel => panel?.Initialise(this));
        NavigateToSelf();
        ExplorePanel?.ResolveObjectNoLoad();
        BasePanel?.ResolveObjectNoLoad();
    }

    /// <summary>Opens the panel of a vehicle when somebody gets in, and closes it. Gives the order by which the player steers.</summary>
    public Task? RegisterVehicle(EVehicle vehicle, bool enable)
    {
        if (ExplorePanel?.ResolveObject() is not { Panel_Vehicle: { } panel } explore)
            return null;
        if (enable)
            panel.Initialise(vehicle);
        explore.RegisterRequirePanel(panel, enable);
        return panel.Joysticks?.RequireTask();
    }

    /// <summary>Fades before it goes.</summary>
    public override void Deactivate() => Deactivate_NoDisable();

    /// <summary>Cuts a story short; false when none is told.</summary>
    public bool SkipCinematic()
    {
        if (ViewMode != ViewModes.Cinematic || CinematicManager.Instance is not { BoundCinematic: { } story } manager || !story.GetIsSkippable())
            return false;
        manager.EndCinematic();
        return true;
    }

    /// <summary>
    /// Back from the map leads to the view before it. Otherwise what is selected is let go, also when it has no panel that could
    /// close; playing is where all else ends.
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

    /// <summary>Has two words that missions alone may say.</summary>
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
