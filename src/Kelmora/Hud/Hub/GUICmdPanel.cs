using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Menus;

namespace Kelmora.Hud;

/// <summary>
/// The frame at the foot of the screen that shows the panel of the selected entity. It follows the selection, and each panel is a
/// tab of it.
/// </summary>
public partial class GUICmdPanel : GUITabManagerDraggable, ICameraModifier
{
    public UIBaseSegmentStatus? BaseSegmentUI;
    public UITurretUpgrade? TurretUpgradeUI;
    public UIBuildPanel? BuildPanelUI;

    /// <summary>The panel for building sites, and for slots that accept only one building.</summary>
    public UIBuildingPanel? BuildingConstructionPanelUI;

    public UIBuildingPanel? BuildingPanelUI;
    public UIEntityWithSubPanel? BuildingWithSubPanelUI;
    public UIHPPanel? HPPanelUI;
    public UIEntityWithStore? StorePanelUI;

    /// <summary>The panel for stores that show one item before all others.</summary>
    public UIEntityWithStore? StorePanelUI_WithHero;

    /// <summary>The panel of the hero's skills.</summary>
    public UIEntityWithStore? PlayerSkillPoints;

    public UICommandPanel? CratePanelUI;
    /// <summary>The area whose lower edge the frame stands on.</summary>
    public RectTransform? Foot;

    /// <summary>The height below an open panel that is left free for the buttons of a base.</summary>
    public float BarHeight;

    public RectTransform? RT_NamePanel;
    public Text? Txt_Name;
    public Button? BtnClose;

    /// <summary>The mask that cuts off panels while one follows another.</summary>
    public RectMask? VerticalMask;

    /// <summary>The side from which the next panel slides in, in panel sizes; zero to let the tabs decide.</summary>
    [NotAuthored] public Vector2 TabTransition;

    private UICommandPanel? _activePanel;
    private BaseSegmentStages? _activeSegmentStages;
    private int _activeStageId;

    public UIPlay? PlayUI { get; private set; }

    /// <summary>The open panel; null when none is open.</summary>
    public UICommandPanel? ActiveDialog => _activePanel;

    /// <summary>The entity that the panel is open for. <see cref="LastHeroEntity"/> is the one before it.</summary>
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

    /// <summary>Opens the panel for an entity. Closes it for null, and for entities without a panel.</summary>
    public void SetActiveEntity(Component? entity)
    {
        var panel = ChoosePanel(entity);
        (entity as IEntityCustomUI)?.ApplyUIOverride(ref panel);
        SetActiveDialog(panel, entity);
        HPPanelUI?.Begin(entity as MonoEntity);
    }

    /// <summary>Opens a panel, or closes the open one when it is null.</summary>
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

    /// <summary>Opens a panel that doesn't belong to the selected entity, which is no longer selected then.</summary>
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

    /// <summary>
    /// The direction in which panels slide, from the order of their buttons in the bar; zero when there is no such order.
    /// </summary>
    private Vector2 GetTransition(Component? from, Component? to)
    {
        if (from is not MonoEntity || to is not MonoEntity || PlayUI?.BasePanel?.GetObjectNoLoad()?.BarButtons is not { } bar)
            return default;
        var (old, next) = (bar.GetBaseTab(from), bar.GetBaseTab(to));
        return old < 0 || next < 0 || old == next ? default : new(old < next ? -1 : 1, 0);
    }

    /// <summary>The views of the base that an entity stands in; null outside of a base.</summary>
    private static BaseSegmentStages? FindStages(Component entity) => entity.GetAbove<BaseSegmentStage>() is { } stage
        ? stage.Parent ?? stage.GetAbove<BaseSegmentStages>()
        : entity.GetAbove<BaseSegment>()?.Stages;

    /// <summary>Follows the views of a base, because the selection ends when the player moves on to another view.</summary>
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

    /// <summary>
    /// Ends the selection if the view is really another one. The event is also raised when the view returns to the same stage.
    /// </summary>
    private void CloseForOtherStage()
    {
        if (_activeSegmentStages?.CurrentStageId != _activeStageId)
            Selection?.Clear();
    }
}
