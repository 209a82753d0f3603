/*
 * Builds three groups of sample texts on one sheet: styles and markup, names on one line, and
 * notes on two. The last two groups put ever longer texts into cards of the same height, so that a
 * picture of the sheet shows what happens as the room runs out.
 */
using Kelmora.Content.Look;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>Letters in their sizes and colours, and texts without enough room.</summary>
internal static class TextSheet
{
    public static void Build(SceneObject page)
    {
        var sheet = Sheet.On(page);
        var sizes = sheet.Add("Sizes and colours").AddColumn(gap: 10).Fill().SceneObject;
        sizes.AddName("Shore", Style.Large).Sized(-1, 56);
        sizes.AddText("Normal with <b>bold</b>, <color=#3BA7D9>blue</color> and <color=#DEA600>amber</color>");
        // Sizes and colours are nested and change within the line, so this also shows whether
        // large and small pieces stand on one baseline.
        sizes.AddText("<b>31</b> <size=22><color=#A3B3BE>left</color></size>   <b>7</b> <size=22><color=#A3B3BE>/ 12</color></size>   " +
            "240 <color=#FFC46B>+160</color>");
        sizes.AddText("Small text breaks its lines where it has to, and a reward stands among the words: 50 <color=#DEA600><icon=Coin></color> " +
            "for whoever holds the bridge until morning.", Style.Small, Style.Quiet);
        // These two lines need glyphs of Japanese, Chinese, Korean, accented Latin, Cyrillic and
        // Greek, which a single font may lack.
        sizes.AddText("基地は守られた · 你好，世界 · 안녕하세요", Style.Small);
        sizes.AddText("ÄÖÜ ß é ñ ø ł — Привет, Γειά", Style.Small);

        var names = sheet.Add("One line that fits, shrinks, ends").AddColumn(gap: 12).Fill().SceneObject;
        // The three names go from short to far too long for the card, in the order that the
        // heading tells.
        foreach (var name in (string[])["Lighthouse", "The lighthouse at the end of the pier",
            "The old lighthouse at the very end of the long pier beyond the harbour and the quarry"])
            names.AddCard(name).Sized(-1, 72).SceneObject.AddName(name).Fill(16, 0, 16);

        var notes = sheet.Add("Two lines").AddColumn(gap: 12).Fill().SceneObject;
        foreach (var note in (string[])["4 coins every 6 s", "Everybody recovers a fifth sooner while the tea is hot",
            "Crates bring turrets one level higher, but only as long as nobody looks into them before the evening, when the lamps are lit"])
            notes.AddCard(note).Sized(-1, 72).SceneObject.AddNote(note).Fill(16, 6, 16, 8);
    }
}
