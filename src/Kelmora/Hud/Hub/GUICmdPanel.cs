using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Menus;

namespace Kelmora.Hud;

/// <summary>
/// The frame at the foot of the screen in which the panel of what is selected opens. It follows the selection; each panel is
/// a tab of it.
/// </summary>
public partial class GUICmdPanel : GUITabManagerDraggable, ICameraModifier
{
    public UIBaseSegmentStatus? BaseSegmentUI;
    public UITurretUpgrade? TurretUpgradeUI;
    public UIBuildPanel? BuildPanelUI;

    /// <summary>For sites, and for slots that take one building alone.</summary>
    public UIBuildingPanel? BuildingConstructionPanelUI;

    public UIBuildingPanel? BuildingPanelUI;
    public UIEntityWithSubPanel? BuildingWithSubPanelUI;
    public UIHPPanel? HPPanelUI;
    public UIEntityWithStore? StorePanelUI;

    /// <summary>For stores with one item before all others.</summary>
    public UIEntityWithStore? StorePanelUI_WithHero;

    /// <summary>What the hero has learned.</summary>
    public UIEntityWithStore? PlayerSkillPoints;

    public UICommandPanel? CratePanelUI;
    /// <summary>The frame stands on its lower edge.</summary>
    public RectTransform? Foot;

    /// <summary>Left free below an open panel while there are buttons of a base.</summary>
    public float BarHeight;

    public RectTransform? RT_NamePanel;
    public Text? Txt_Name;
    public Button? BtnClose;

    /// <summary>Cuts panels off that slide up or down.</summary>
    public RectMask? VerticalMask;

    /// <summary>Where the next panel comes from, in panel sizes; zero leaves that to the tabs.</summary>
    [NotAuthored] public Vector2 TabTransition;

    private UICommandPanel? _activePanel;
    private BaseSegmentStages? _activeSegmentStages;
    private int _activeStageId;

    public UIPlay? PlayUI { get; private set; }

    /// <summary>The panel that is open, or none.</summary>
    public UICommandPanel? ActiveDialog => _activePanel;

    /// <summary>What the panel is open for, and what it was open for before.</summary>
    public Component? HeroEntity { get; private set; }
    public Component? LastHeroEntity { get; private set; }

    private SelectionManager? Selection => PlayUI?.World?.Selection;

    public void Initialise(UIPlay playUI)
    {
        if (Selection is { } old)
            old.HeroChanged -= FollowSelection;
        PlayUI = playUI;
        if (Selection is { } selection)
            selection.HeroChanged += FollowSelection;
    }

    /// <summary>Opens the panel for the kind of thing that it is; for none, and for things without a panel, it closes.</summary>
    public void SetActiveEntity(Component? entity)
    {
        var panel = ChoosePanel(entity);
        (entity as IEntityCustomUI)?.ApplyUIOverride(ref panel);
        SetActiveDialog(panel, entity);
        HPPanelUI?.Begin(entity as MonoEntity);
    }

    /// <summary>Opens that panel, or closes the one that is open.</summary>
    public void SetActiveDialog(UICommandPanel? panel, Component? entity)
    {
        var old = _activePanel;
        _activePanel = panel;
        LastHeroEntity = HeroEntity;
        HeroEntity = entity;
        TabTransition = GetTransition(LastHeroEntity, entity);
        if (panel is not null)
            panel.InitialiseAndShow(entity);
        else
            old?.CancelDialog();
        FollowStages(entity.IsAlive() ? FindStages(entity) : null);
        _activeStageId = _activeSegmentStages?.CurrentStageId ?? 0;
    }

    /// <summary>Opens a panel that does not stand for what is selected.</summary>
    public void SetRootDialog(UICommandPanel? panel, Component? entity)
    {
        var old = HeroEntity;
        SetActiveDialog(panel, entity);
        if (old is MonoEntity left && !ReferenceEquals(left, entity))
            Selection?.RemoveItem(left);
    }

    public void BeginTurretUpgrade(ETurret turret) => SetRootDialog(TurretUpgradeUI, turret);
    public void BeginBuilding() => SetRootDialog(BuildPanelUI, null);

    public void CloseCommandPanel()
    {
        if (HeroEntity is MonoEntity entity)
            Selection?.RemoveItem(entity);
        if (_activePanel is not null)
            SetActiveDialog(null, null);
        if (Active is not null)
            RevertToEntry();
    }

    public void SetVerticalTransition(float delta) => TabTransition = new(0, delta);

    private void FollowSelection(MonoEntity? entity)
    {
        if (!ReferenceEquals(entity, HeroEntity))
            SetActiveEntity(entity);
    }

    private UICommandPanel? ChoosePanel(Component? entity) => entity switch
    {
        ECrate => CratePanelUI,
        EBaseActivator => BaseSegmentUI,
        ETurret => TurretUpgradeUI,
        EBuildingWithExternalPanel => BuildingWithSubPanelUI,
        EBuildingStore and IEntityWithStoreHeroItem => StorePanelUI_WithHero,
        EBuildingStore => StorePanelUI,
        EBuildingConstruction => BuildingConstructionPanelUI,
        EBuilding => BuildingPanelUI,
        ESlotBuilding { Buildables.Length: 1 } => BuildingConstructionPanelUI,
        ESlotBuilding => BuildPanelUI,
        _ => null,
    };

    /// <summary>The direction in which panels slide: they lie side by side, as the buttons of their buildings do.</summary>
    private Vector2 GetTransition(Component? from, Component? to)
    {
        if (from is not MonoEntity || to is not MonoEntity || PlayUI?.BasePanel?.GetObjectNoLoad()?.BarButtons is not { } bar)
            return default;
        var (old, next) = (bar.GetBaseTab(from), bar.GetBaseTab(to));
        return old < 0 || next < 0 || old == next ? default : new(old < next ? -1 : 1, 0);
    }

    /// <summary>The views of the part of a base that the entity stands in, or of the whole base.</summary>
    private static BaseSegmentStages? FindStages(Component entity) => entity.GetAbove<BaseSegmentStage>() is { } stage
        ? stage.Parent ?? stage.GetAbove<BaseSegmentStages>()
        : entity.GetAbove<BaseSegment>()?.Stages;

    /// <summary>Follows the views of a base: whoever turns it away from what is selected has done with that.</summary>
    private void FollowStages(BaseSegmentStages? stages)
    {
        if (ReferenceEquals(stages, _activeSegmentStages))
            return;
        if (_activeSegmentStages is not null)
            _activeSegmentStages.OnStageChanged -= CloseForOtherStage;
        _activeSegmentStages = stages;
        if (stages is not null)
            stages.OnStageChanged += CloseForOtherStage;
    }

    /// <summary>Ends the selection if the view is really another one: every touch settles on a stage, often on the same one.</summary>
    private void CloseForOtherStage()
    {
        if (_activeSegmentStages?.CurrentStageId != _activeStageId)
            Selection?.Clear();
    }
}
