using Kelmora.Bases;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

// What the button shows: the building, its progress, or why there is none.
public partial class UISegBuildingButton
{
    private const float NoProgress = -2;
    private const float Buildable = -1;
    private const float TurnDuration = 1;
    private const float TurnInterval = 1.5f;
    private const float WobbleInterval = 10;
    private const float WobbleDegrees = 10;
    private const float UnitsPerDelay = 300;

    // True while the button only waits for money or a click.
    private bool _isWaiting;
    private float _shownOpacity;
    private float _shownWobble = float.NaN;

    public override bool UpdateState()
    {
        var (slot, building) = GetRelevant();
        var progress = GetProgress(building);
        SetItemState(new((int)GetItemState(slot, building, progress), IsSelected(slot, building)));
        ShowName(slot, building, progress);
        if (GO_Locked is not null)
            GO_Locked.Active = ItemState == UIVisualStateSet.ItemStates.Locked;
        var isAnimating = base.UpdateState();
        _shownOpacity = BarButtonsUI?.LabelOpacity ?? 1;
        _isWaiting = !isAnimating && progress is not (>= 0 and < 1);
        return ShowIcon(building, progress is >= 0 and < 1) || isAnimating;
    }

    /// <summary>A button that only waits is updated less often.</summary>
    protected override void OnAfterFrame()
    {
        if (!_isWaiting || _shownOpacity != BarButtonsUI?.LabelOpacity || Pace.IsDue(this))
            base.OnAfterFrame();
        else if (ItemState == UIVisualStateSet.ItemStates.Available && GetWobble() is var wobble && wobble != _shownWobble)
            Icon?.Transform.LocalRotation = Turn.Euler(0, 0, _shownWobble = wobble);
    }

    /// <summary>Updates the button in the next frame, because something about its building has changed.</summary>
    private void Look()
    {
        _isWaiting = false;
        Enabled = true;
    }

    private float GetProgress(EBuilding? building)
    {
        var progress = NoProgress;
        foreach (var slot in _relevantSlots)
            if (slot.GetIsAvailable())
                progress = Buildable;
        return building switch
        {
            null => progress,
            EBuildingConstruction site => MathF.Max(progress, site.Construction.BuildProgress),
            _ => 1,
        };
    }

    private UIVisualStateSet.ItemStates GetItemState(ESlotBuilding? slot, EBuilding? building, float progress)
    {
        if (building is not null)
            return UIVisualStateSet.ItemStates.Purchased;
        if (slot is null || progress < Buildable)
            return UIVisualStateSet.ItemStates.Locked;
        // The slot counts as available when the player can afford any of its buildings, not only the first.
        foreach (var kind in slot.Buildables)
            if (Play?.CanAfford(slot.GetLimitingResource(kind)) != false)
                return UIVisualStateSet.ItemStates.Available;
        return slot.Buildables.Length == 0 ? UIVisualStateSet.ItemStates.Available : UIVisualStateSet.ItemStates.Unaffordable;
    }

    private bool IsSelected(ESlotBuilding? slot, EBuilding? building) =>
        (building ?? (MonoEntity?)slot) is { } entity && BaseSegment?.World?.Selection?.ContainsItem(entity) == true;

    private void ShowName(ESlotBuilding? slot, EBuilding? building, float progress)
    {
        var name = DynamicText.GetDynamic("Name");
        if (progress is >= 0 and < 1)
            name.SetValue(progress, NumberFormat.Percent);
        else
            name.SetValue(ItemState == UIVisualStateSet.ItemStates.Locked ? "Locked"
                : OvrrideName.Length > 0 ? OvrrideName
                : building?.Name
                // A slot for several buildings shows its own name.
                ?? (slot?.Buildables is [var only] ? only.Name : slot?.Name)
                ?? "-none-");
        DynamicText.Push();
    }

    /// <summary>Shows the icon. True while the icon has to be updated in each frame.</summary>
    private bool ShowIcon(EBuilding? building, bool isBuilding)
    {
        if (Icon is null)
            return false;
        var sprite = IconOverrideSet?.GetSprite(ItemState) ?? building?.Type?.Icon;
        if (isBuilding && ProgressSprite is not null)
            sprite = ProgressSprite;
        Icon.Enabled = sprite is not null;
        if (sprite is not null)
            Icon.Sprite = sprite;
        var isTurning = ReferenceEquals(sprite, ProgressSprite) && isBuilding;
        var isAvailable = ItemState == UIVisualStateSet.ItemStates.Available;
        Icon.Transform.LocalRotation = Turn.Euler(0, 0, isTurning ? GetTurn() : isAvailable ? GetWobble() : 0);
        _shownWobble = float.NaN;
        var isFading = IconOverrideSet is not null && Fade((Engine.Interface.Graphic)Icon, IconOverrideSet);
        return isFading || isTurning || isAvailable || ItemState == UIVisualStateSet.ItemStates.Unaffordable;
    }

    private static float GetTurn()
    {
        var time = (float)(Clock.Now % TurnInterval);
        return 360 * Foundation.Easing.PowerInOut(0, 1, 2, Scalar.Clamp01(time / TurnDuration));
    }

    /// <summary>
    /// The angle of the icon, in degrees. It wobbles for half a second in every five, a little later for buttons further right.
    /// </summary>
    private float GetWobble()
    {
        var delay = (2 * Clock.Now - Transform.LocalPosition.X / UnitsPerDelay) % WobbleInterval;
        if (delay < 0)
            delay += WobbleInterval;
        return WobbleDegrees * MathF.Sin(MathF.Min((float)delay, 1) * 3 * MathF.PI);
    }
}
