using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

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
        Add(Icons.Coin, "Overtime", "Wages of this base x1.1", "<icon=Coin> 2.7k", Style.Accent, Style.Ink, 2, 5);
        Add(Icons.Crate, "Better crates", "Crates bring turrets one level higher", "<icon=Coin> 10k", Style.Plain, Style.RedText, 0, 1);
        Add(Icons.Attack, "Lucky screws", "A tenth more double hits", "<icon=Tick>", Style.Deep, Style.Ink, 1, 3);
        Add(Icons.Clock, "Night shift", "45 minutes of wages while you are away", "<icon=Lock> –", Style.Deep, Style.Faint, 1, 3);
        Add(Icons.Build, "Quick hands", "Crates come x1.15 as fast", "Maxed", Style.Deep, Style.Quiet, 3, 3);

        void Add(Sprite icon, string name, string text, string price, Color face, Color ink, int bought, int count)
        {
            var card = cards.AddCard(name).Sized(264, 300).SceneObject;
            card.AddIcon(icon).At(Corner.TL, 18, 18, 62, 62);
            var notches = card.AddRect<UINotches>("Notches").At(Corner.TR, 18, 22, 150, 7);
            (notches.Count, notches.Bought, notches.Color) = (count, bought, Style.Lamp);
            card.AddName(name).AlongTop(40, 18, 18, 88);
            card.AddNote(text).AlongTop(64, 18, 18, 126);
            card.AddButton(price, face, out var label).AlongBottom(76, 12, 12, 10);
            label.Color = ink;
        }
    }
}
