/*
 * Leads the player from the price of a building to its progress. While the component is a slot,
 * ShowCost gives the price and the state of the button, and BeginConstruction starts the work.
 * Once InitialiseAndShow receives a building site, the animation moves to the progress, which
 * OnAfterFrame keeps up to date.
 */
using Kelmora.Bases;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>
/// The panel of a building site, and of a slot for a single building. It shows the price first, and then the progress.
/// </summary>
public class UIBuildingConstruction : UIBuildingPanel
{
    private const float ClipDelay = 0.7f;

    public Slider? Progress;
    public UIResourceDisplay? RepairCost;

    /// <summary>Plays the animation from the price to the progress.</summary>
    public ClipPlayer? Player;

    public AnimationClip? BeginConstructionClip;
    public AudioClipBundle? SoundSelect;
    public AudioClipBundle? SoundConstruct;
    public UICostButton? CostButton;

    public override void InitialiseAndShow(Component? component)
    {
        // Read before the base call, which may activate the panel and so hide whether it was open
        // already.
        var wasActive = IsActive;
        base.InitialiseAndShow(component);
        if (Player is not null && BeginConstructionClip is not null)
        {
            Player.Clip = BeginConstructionClip;
            if (component is not IEntityConstructable)
            {
                // There is no site yet, so the animation is held at its start, where the price
                // shows.
                Player.Pause();
                Player.Time = 0;
            }
            else if (wasActive)
            {
                // The panel was already open, so the player gets to see the change from price to
                // progress.
                Player.Restart();
            }
            else
            {
                // Opened directly on a site, the panel skips to the end of the animation.
                Player.Time = BeginConstructionClip.Length;
            }
        }
        if (!wasActive)
            SoundSelect.PlayOrNull();
    }

    /// <summary>Closes the panel. If the building is finished, its own panel then slides in from below.</summary>
    public override void Deactivate()
    {
        // Applies only when the host has moved on to the very building that this site produced.
        // When the panel closes for another reason, the transition is left alone.
        if (Manager is GUICmdPanel host && Component is EBuildingConstruction { Instance: { } building } && ReferenceEquals(building, host.HeroEntity))
            host.TabTransition = new(0, 1);
        base.Deactivate();
    }

    /// <summary>Called by the button with the price.</summary>
    public void BeginConstruction()
    {
        // Only the first buildable is used, and an empty list ends the call here.
        if (Component is not ESlotBuilding { Buildables: [var building, ..] } slot || Play is not { } play)
            return;
        // A limit that isn't none names what the player lacks. He is told so before the animation,
        // the sound or the slot is touched.
        if (slot.GetLimitingResource(building) is { IsNone: false } limit)
        {
            PlayUI?.ShowInsufficientCost(building, limit);
            return;
        }
        // The animation waits until the player has seen the ring around the button.
        if (Player is not null)
            Player.Delay = ClipDelay;
        // The delay must be set before a new site makes InitialiseAndShow restart the player. If
        // construction fails, neither the sound nor the ring follows.
        if (!UIBuildPanel.Construct(slot, building, play))
            return;
        SoundConstruct.PlayOrNull();
        if (CostButton?.Transform is RectTransform place)
            ShowPulse(PlayUI, place, stays: true).Forget();
    }

    protected override void OnAfterFrame()
    {
        base.OnAfterFrame();
        if (ArePropertiesPending || !Component.IsAlive())
            return;
        if (Component is IEntityConstructable site)
        {
            DynamicText.SetDynamic("Progress", site.Construction.BuildProgress, NumberFormat.Percent);
            DynamicText.Push();
            // Set without an event, so that listeners don't take the progress for input from the
            // player.
            Progress?.SetWithoutEvent(site.Construction.BuildProgress);
        }
        CostButton?.UpdateWithState(ShowCost());
    }

    private UIVisualStateSet.ItemStates ShowCost()
    {
        // A site has nothing left to pay: the last amount stays, now styled as a reward, and the
        // button is locked.
        if (Component is not ESlotBuilding slot)
        {
            RepairCost?.ConfigureAsStatic(RepairCost.StaticAmount, UIResourceDisplay.Types.Reward, RepairCost.Currency);
            return UIVisualStateSet.ItemStates.Locked;
        }
        var cost = slot.GetBuildingCost(null);
        RepairCost?.ConfigureAsStatic(cost, slot.HasBoundItem ? UIResourceDisplay.Types.Reward : UIResourceDisplay.Types.Cost);
        // The order matters. A bound item counts as purchased even if the slot is unavailable or
        // the player has no money, and the price is compared only for an available slot.
        return slot.HasBoundItem ? UIVisualStateSet.ItemStates.Purchased
            : !slot.GetIsAvailable() ? UIVisualStateSet.ItemStates.Locked
            : Play?.CanAfford(cost) == true ? UIVisualStateSet.ItemStates.Available
            : UIVisualStateSet.ItemStates.Unaffordable;
    }
}
