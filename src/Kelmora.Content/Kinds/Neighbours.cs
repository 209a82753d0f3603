/*
 * Makes the heroes for hire from short rows. Dress puts clothes and colours on a
 * PlayerCustomizations and stores the written outfit in the hero, so the wardrobe's catalogue has
 * to be registered before Make runs.
 */
using Kelmora.Menus;
using Kelmora.Persistence;
using Kelmora.Rendering;

namespace Kelmora.Content.Kinds;

/// <summary>
/// The heroes who can come ashore, one row for each: their clothes, and the colours of skin, coat, scarf and hat.
/// </summary>
internal static class Neighbours
{
    private const int Light = 1, Tan = 2, Brown = 3, Dark = 4, Blue = 5, Red = 6, Teal = 7, Yellow = 8, Cream = 9;

    public static NetHero[] Make() =>
    [
        Dress("Runa", 0xD9A63A, [Tan, Yellow, Blue, Cream], "Sun hat", "Raincoat", "Field glasses"),
        Dress("Bent", 0xE5836D, [Dark, Cream, Red, Red], "Nightcap", "Striped jersey", "Rucksack"),
        Dress("Ilse", 0x6FC4BE, [Light, Teal, Yellow, 0], "Hair in a knot", "Waistcoat", "Medic's bag"),
        Dress("Old Tove", 0xA9C8E8, [Brown, Blue, Cream, 0], "Captain's cap", "Waistcoat"),
    ];

    private static NetHero Dress(string name, uint color, int[] colors, params string[] clothes)
    {
        var look = new PlayerCustomizations { Ids = Assets.Find<CustomizableIds>(Wardrobe.Catalogue) };
        look.SetItems(Array.ConvertAll(clothes, Wardrobe.Find));
        // The list starts with an extra 0 before the row's four colours: Runa's becomes 0, 2, 8,
        // 5, 9.
        look.SetColors([0, .. colors]);
        // The name is also the id, so renaming a hero changes both.
        return new() { Id = name, Name = name, Color = Color32.Hex(color), PlayerFitout = UIMPHeroes.WriteOutfit(look) };
    }
}
