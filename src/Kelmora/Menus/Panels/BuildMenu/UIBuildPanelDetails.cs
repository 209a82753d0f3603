using Kelmora.Bases;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Menus;

/// <summary>
/// The details of the building that was chosen in a <see cref="UIBuildPanel"/>. On free ground, a preview stands on the land
/// while this tab is open.
/// </summary>
public class UIBuildPanelDetails : UIBuildPanelTab
{
    /// <summary>The same texts as in the <see cref="UIBuildPanel"/>, and "Place".</summary>
    public DynamicText DynamicText = new();

    public Image? Icon;

    /// <summary>
    /// The button that places the building. Disabled while the building doesn't fit at the place of its preview.
    /// </summary>
    public Button? PlaceButton;

    private readonly Action<BuildResult> _onResult;
    private bool _isSwitching;

    public UIBuildPanelDetails() => _onResult = NotifyResult;

    public UIBuildPanel? BuildPanelUI { get; private set; }
    public virtual EBuilding? Item { get; private set; }

    private bool Fits => BuildPanelUI is not { Slot: null } || Play?.PlacementManager is not { SelectedType: not null, IsPlacementValid: false };

    public virtual void Initialise(EBuilding? building)
    {
        if (IsActive)
        {
            var old = Item;
            Item = building;
            _isSwitching = building is not null;
            RegisterItem(old, false);
            RegisterItem(building, true);
            _isSwitching = false;
        }
        Item = building;
        if (building is not null && Icon is not null)
            Icon.Sprite = building.Type?.Icon;
    }

    public void ConfirmPlacement()
    {
        // When the building doesn't fit here, the panel stays open, so that the player can try another place.
        var fits = Fits;
        if (Item is { } building)
            BuildPanelUI?.AcceptItem(building);
        if (fits)
            BuildPanelUI?.CancelDialog();
    }

    public void CancelPlacement() => BuildPanelUI?.SelectItem(null);
    public void Turn() => Play?.PlacementManager?.Orientation += 1;

    public override void Activate()
    {
        base.Activate();
        RegisterItem(Item, true);
    }

    public override void Deactivate()
    {
        base.Deactivate();
        RegisterItem(Item, false);
    }

    protected override void OnCreate() => BuildPanelUI = GetAbove<UIBuildPanel>();

    protected override void OnFrame()
    {
        DynamicText.SetDynamic("Place", Fits ? "Place" : "Not here");
        BuildPanelTexts.Push(DynamicText, BuildPanelUI?.Slot, Item);
        PlaceButton?.Interactable = Fits;
    }

    private void RegisterItem(EBuilding? building, bool enable)
    {
        if (building is null || BuildPanelUI is not { Slot: null } || Play is not { PlacementManager: { } placement } play)
            return;
        if (!enable)
        {
            if (ReferenceEquals(placement.SelectedType, building))
                placement.CancelPlacement();
            return;
        }
        if (ReferenceEquals(placement.SelectedType, building))
            return;
        placement.BeginPlacement(building, _onResult);
        if (InputState.Touches.Length > 0 && placement.Instance is { } preview)
            play.Camera?.SetFollowTarget(preview.Transform, default, default, autoCancel: true);
    }

    /// <summary>
    /// Called when the building was placed or cancelled. While the player holds Shift, the list opens again so that he can go on
    /// building.
    /// </summary>
    private void NotifyResult(BuildResult result)
    {
        if (_isSwitching)
            return;
        if (!InputState.IsShiftHeld)
            BuildPanelUI?.CancelDialog();
        else if (result.IsSuccess)
            CancelPlacement();
    }
}
