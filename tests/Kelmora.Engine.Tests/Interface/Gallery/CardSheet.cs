/*
 * A sample panel shows five store cards side by side, one for each state passed to Add. Build lays
 * out the panel, its name and the row, and the local Add fills the row from left to right in the
 * order of the calls.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using static Kelmora.Gui.UIVisualStateSet;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>Cards of a store in each state.</summary>
internal static class CardSheet
{
    public static void Build(SceneObject page)
    {
        var panel = page.AddPanel("Works office", Style.Solid).At(Corner.B, 0, 0, 1392, 416).SceneObject;
        panel.AddName("Works office").AlongTop(64, 24, 100);
        panel.AddClose();
        var cards = panel.AddRow("Cards", 12).Fill(12, 24, 12, 64).SceneObject;
        Add(Icons.Coin, "Overtime", "Wages of this base x1.1", "<icon=Coin> 2.7k", ItemStates.Available);
        Add(Icons.Crate, "Better crates", "Crates bring turrets one level higher", "<icon=Coin> 10k", ItemStates.Unaffordable);
        Add(Icons.Attack, "Lucky screws", "A tenth more double hits", "<icon=Tick>", ItemStates.Purchased);
        Add(Icons.Clock, "Night shift", "45 minutes of wages while you are away", "<icon=Lock> –", ItemStates.Locked);
        Add(Icons.Build, "Quick hands", "Crates come x1.15 as fast", "Maxed", ItemStates.Maxed);

        void Add(Sprite icon, string name, string text, string price, ItemStates state)
        {
            // Five cards of 264 with four gaps of 12 take 1368 units, the panel's 1392 less 12 at
            // each side. Another card would need a wider panel.
            var plate = cards.AddCard(name).Sized(264, 300);
            var card = plate.SceneObject;
            States.Card.Apply((Graphic)plate, state);
            States.Icon.Apply((Graphic)card.AddIcon(icon).At(Corner.TL, 18, 18, 62, 62), state);
            card.AddName(name).AlongTop(40, 18, 18, 88);
            card.AddNote(text).AlongTop(64, 18, 18, 126);
            var button = card.AddButton(price, null, out var label).AlongBottom(76, 12, 12, 10);
            // The state is applied to plate, icon, button face and price separately, as each has
            // its own look.
            States.CostFace.Apply(button.Get<Graphic>()!, state);
            States.CostText.Apply(label, state);
        }
    }
}
