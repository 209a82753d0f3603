using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>A button with a price on it, whose look tells whether it can be paid. Its owner gives it the state, every frame if he likes.</summary>
public class UICostButton : Component
{
    /// <summary>For the owner, who writes the price into it.</summary>
    public UIResourceDisplay? CostDisplay;

    public UIVisualStateSet? BGState;
    public Graphic? BackgroundGraphic;
    /// <summary>For prices that are an advert, in place of <see cref="BGState"/>.</summary>
    public UIVisualStateSet? AdvertState;

    public UIVisualStateSet? TextState;
    public Graphic? TextGraphic;

    public void UpdateWithState(UIVisualStateSet.ItemStates state) => UpdateWithState(state, BGState);

    /// <summary>Nothing is for sale yet: the button says what comes first.</summary>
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

    /// <param name="unavailable">Cannot be bought at all, whatever it costs.</param>
    public void UpdateWithCost(ResourceSet cost, bool unavailable) => UpdateWithState(
        unavailable ? UIVisualStateSet.ItemStates.Locked
        : cost.IsNone ? UIVisualStateSet.ItemStates.Purchased
        : Game.Instance?.Play?.CanAfford(cost) == true ? UIVisualStateSet.ItemStates.Available
        : UIVisualStateSet.ItemStates.Unaffordable, cost.IsAdvert ? AdvertState ?? BGState : BGState);
}
