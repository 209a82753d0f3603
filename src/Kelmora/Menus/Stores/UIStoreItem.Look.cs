/*
 * Draws a card from its ItemState, which Show stores right before it calls ShowItem. ShowItem
 * takes the tier to display, lets its modification and the screen change it, and passes the result
 * on to the texts, icons, colours, price and buy button. As this runs in each frame, the texts
 * that have to be put together are kept in fields until their inputs change.
 */
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Menus;

// Updates what a card shows in each frame.
public partial class UIStoreItem
{
    /// <summary>
    /// An ordinary string, not an interpolated one, so both pairs of braces have to stand in the
    /// item's text.
    /// </summary>
    private const string AmountWord = "{{Amount}}";

    // The last text with an amount. It is written anew only when the text or the amount has changed.
    private (string? Text, double Amount, string Written) _filled;
    /// <summary>
    /// Starts at level 0. Only levels above 0 are compared with it, so the first missing level
    /// writes its text.
    /// </summary>
    private (int Level, string Text) _lack;

    // What the text "Stats" was last written for.
    private (StoreItemPair Item, int UpdateCount) _stats;

    /// <summary>Replaces "{{Amount}}" in a tier's text by the amount of its modification.</summary>
    public static string ModifyString(Modification? modification, string text, StoreContext? store = null) =>
        modification is IModifierWithAmount source ? Fill(text, store is null ? source.GetAmount() : source.GetAmount(store)) : text;

    /// <summary>
    /// The search comes first so that the amount is not formatted for a text without the word.
    /// </summary>
    private static string Fill(string text, double amount) => text.Contains(AmountWord, StringComparison.Ordinal)
        ? text.Replace(AmountWord, TextExt.StringifyValue(amount, NumberFormat.Clicker), StringComparison.Ordinal) : text;

    /// <summary>
    /// "Maxed" replaces the price. A tier that is available but too dear still gets the type Cost,
    /// as affordability plays no part here.
    /// </summary>
    public static void UpdateCostDisplay(UIResourceDisplay? display, in StoreItem.TierData tier, in ItemStateData state)
    {
        if (state.IsMaxed)
            display?.ConfigureText("Maxed", Color.White);
        else
            display?.ConfigureAsStatic(tier.Cost, state.IsAvailable ? UIResourceDisplay.Types.Cost : UIResourceDisplay.Types.Disabled);
    }

    private void ShowItem(StoreContext store, StoreItem item)
    {
        var state = ItemState;
        var tier = item.GetTier(state.DisplayTier);
        (tier.Modification as IModificationWithMutator)?.MutateTier(store, ref tier);
        // Comes after the mutator, so the screen has the last word on price and texts.
        StoreUI?.ModifyTier(ref tier);
        DynamicText.SetDynamic("Name", tier.Name ?? item.Name);
        DynamicText.SetDynamic("Description", Fill(store, tier));
        DynamicText.SetDynamic("Cost", tier.Cost.Amount, NumberFormat.Clicker);
        DynamicText.SetDynamic("Level", state.PurchaseLevel, NumberFormat.Clicker);
        DynamicText.SetDynamic("Count", state.PurchaseCount, NumberFormat.Clicker);
        ShowStats(store, tier.Modification);
        DynamicText.Push();
        // PurchaseLevel counts from 0: at 2, the third tier is the next to buy.
        if (LevelDisplay is not null)
            LevelDisplay.Active = state.PurchaseLevel > 1;
        if (OverlayIcon is not null)
        {
            var sign = StoreUI?.GetStateIcon(this, state.State);
            OverlayIcon.Enabled = sign is not null;
            if (sign is not null)
                OverlayIcon.Sprite = sign;
        }
        if (Icon is not null)
            Icon.Sprite = UseFlatIcon && item.FlatIcon is { } flat ? flat : tier.Icon ?? item.FlatIcon;
        Colour(Icon, IconSet, IconColours);
        Colour(FrameImage, FrameSet, FrameColours);
        UpdateCostDisplay(CostDisplay, tier, state);
        // A missing level goes before the price. The return keeps the code below from putting the
        // price back on the button.
        if (StoreUI?.GetMissingLevel(this) is > 0 and var level)
        {
            if (_lack.Level != level)
                _lack = (level, $"Needs level {level}");
            BuyButton?.UpdateWithLack(_lack.Text);
            return;
        }
        UpdateCostDisplay(BuyButton?.CostDisplay, tier, state);
        if (state.IsMaxed)
            BuyButton?.UpdateWithState(UIVisualStateSet.ItemStates.Maxed);
        else
            BuyButton?.UpdateWithCost(tier.Cost, unavailable: false);
    }

    /// <summary>
    /// A state set wins over colours. Its Purchased look goes by PurchaseCount, which
    /// UIStoreItemHard reports as 0, so a bought tier there gets the Maxed look instead. With
    /// colours, a card without a CostDisplay counts as affordable.
    /// </summary>
    private void Colour(Image? image, UIVisualStateSet? set, ColourSet? colours)
    {
        if (image is null)
            return;
        if (set is not null)
            set.Apply(image, ItemState.IsMaxed ? UIVisualStateSet.ItemStates.Maxed
                : ItemState.PurchaseCount > 0 ? UIVisualStateSet.ItemStates.Purchased
                : ItemState.IsAffordable ? UIVisualStateSet.ItemStates.Available : UIVisualStateSet.ItemStates.Unaffordable);
        else if (colours is not null)
            image.Color = colours.GetColor(ItemState.IsAffordable || CostDisplay is null, ItemState.IsAvailable);
    }

    private string Fill(StoreContext store, in StoreItem.TierData tier)
    {
        var text = tier.Description ?? "";
        if (tier.Modification is not IModifierWithAmount source)
            return text;
        var amount = source.GetAmount(store);
        // The texts are compared by reference, which is cheap; an equal text in a new string only
        // costs another replacement.
        if (!ReferenceEquals(_filled.Text, text) || _filled.Amount != amount)
            _filled = (text, amount, Fill(text, amount));
        return _filled.Written;
    }

    private void ShowStats(StoreContext store, Modification? modification)
    {
        if (store is not IStoreContextStringify source || DynamicText.GetDynamic("Stats") is not { IsValid: true } stats || _stats == (Item, store.UpdateCount))
            return;
        _stats = (Item, store.UpdateCount);
        string? value = null;
        // Takes the first command whose field the store can put into words. Without a purchase or
        // a modification the loop does not run, and the text is emptied.
        for (var i = 0; ItemState.IsPurchased && value is null && i < modification?.Commands.Length; i++)
            value = source.StringifyFieldValue(modification.Commands[i].Field, out _);
        stats.SetValue(value ?? "");
    }
}
