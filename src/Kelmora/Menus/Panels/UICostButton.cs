using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>
/// A button with a price. Its look shows whether the player can pay. The owner of the button sets the state, in each frame if
/// needed.
/// </summary>
public class UICostButton : Component
{
    /// <summary>The display of the price, which the owner of the button sets.</summary>
    public UIResourceDisplay? CostDisplay;

    public UIVisualStateSet? BGState;
    public Graphic? BackgroundGraphic;
    /// <summary>The look for prices that are an advert, in place of <see cref="BGState"/>.</summary>
    public UIVisualStateSet? AdvertState;

    public UIVisualStateSet? TextState;
    public Graphic? TextGraphic;

    public void UpdateWithState(UIVisualStateSet.ItemStates state) => UpdateWithState(state, BGState);

    /// <summary>Shows what the player lacks, in place of a price.</summary>
    public void UpdateWithLack(string lack)
    {
        UpdateWithState(UIVisualStateSet.ItemStates.Locked);
        CostDisplay?.ConfigureLack(lack);
    }

    private void UpdateWithState(UIVisualStateSet.ItemStates state, UIVisualStateSet? face)
    {
        if (BackgroundGraphic is not null)
            face?.Apply(BackgroundGraphic, state);
        if (TextGraphic is not null)
            TextState?.Apply(TextGraphic, state);
    }

    /// <param name="unavailable">True when the item can't be bought at all.</param>
    public void UpdateWithCost(ResourceSet cost, bool unavailable) => UpdateWithState(
        unavailable ? UIVisualStateSet.ItemStates.Locked
        : cost.IsNone ? UIVisualStateSet.ItemStates.Purchased
        : Game.Instance?.Play?.CanAfford(cost) == true ? UIVisualStateSet.ItemStates.Available
        : UIVisualStateSet.ItemStates.Unaffordable, cost.IsAdvert ? AdvertState ?? BGState : BGState);
}
