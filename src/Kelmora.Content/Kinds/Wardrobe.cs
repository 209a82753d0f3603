using Kelmora.Content.Models;
using Kelmora.Rendering;

namespace Kelmora.Content.Kinds;

/// <summary>
/// The clothes and the things to hold that people can have. Each piece is found by its name: <c>Wardrobe.Find("Hard hat
/// 2")</c>.
/// </summary>
public static class Wardrobe
{
    public const string Catalogue = "Wardrobe";

    /// <summary>The looks of the hero at first, and of people who only hold a weapon.</summary>
    public const string HeroLook = "Hero", PlainLook = "Plain";

    /// <summary>The clothes that the hero wears unless the player chooses others.</summary>
    public const string HeroClothes = "Hero's clothes";

    /// <summary>The categories of clothes that the player chooses for the hero.</summary>
    public const string Headgear = "Headgear", Coats = "Coat", Extras = "Extras";

    /// <summary>What the hero carries on his back for a mission.</summary>
    public const string GreatBulb = "Great bulb", BagOfCamp = "Bag of the camp", MailSack = "Mail sack", Letter = "Letter", Mirror = "Mirror";

    /// <summary>The parts of the hero whose colour the player chooses.</summary>
    public const string Skin = "Skin", Coat = "Coat", Scarf = "Scarf", Hat = "Hat";

    /// <summary>The colours of skin. Cloth isn't offered in them, because it would look like skin.</summary>
    public static readonly string[] SkinTones = ["Light", "Tan", "Brown", "Dark"];

    private static readonly (string Name, uint Color)[] Colors =
    [
        ("As painted", 0xFFFFFF), ("Light", 0xE0B493), ("Tan", 0xC99874), ("Brown", 0x8D5F44), ("Dark", 0x6E4A36),
        ("Blue", 0x3BA7D9), ("Red", 0xC4533C), ("Teal", 0x3F8F8A), ("Yellow", 0xD9A63A), ("Cream", 0xD9CFB8),
    ];

    // Looks refer to a channel by its index, so new ones have to be added at the end.
    private static readonly string[] Channels = ["Default", Skin, Coat, Scarf, Hat];

    // Cloth and skin are sewn in white, and take the colours of the look.
    private static readonly Outfit White = new(Color.White, Color.White, Color.White * 0.9f, Paint.Navy, Outfit.Boot);

    private static readonly Lazy<Dictionary<string, CustomizablePart[]>> Pieces = new(Sew);

    public static CustomizableItem Find(string name) => Assets.Find<CustomizableItem>(name) ?? throw new ArgumentException($"There are no clothes named \"{name}\".");

    internal static void Make()
    {
        var ids = new CustomizableIds
        {
            Name = Catalogue,
            ColorChannels = Channels,
            Colors = Array.ConvertAll(Colors, static row => new CustomizableIds.NamedColor(row.Name, Color32.Hex(row.Color))),
            Categories =
            [
                // The first item doesn't count in a look's hash, so it must be one that is never put on or taken off.
                Category("Clothes", HeroClothes),
                Category("Weapons", "Rifle", "Sprayer", "Long barrel", "Hot lamp", "Fog lamp"),
                Category("Hats", "Hard hat 1", "Hard hat 2", "Hard hat 3"),
                Category("Packs", "Rocket rucksack 1", "Rocket rucksack 2", "Rocket rucksack 3", GreatBulb, BagOfCamp, MailSack, Letter, Mirror),
                Category("Sight", "Long sight 1", "Long sight 2", "Long sight 3"),
                Category(Headgear, "Sun hat", "Nightcap", "Captain's cap", "Miner's helmet", "Hair in a knot"),
                Category(Coats, "Striped jersey", "Waistcoat", "Raincoat"),
                Category(Extras, "Goggles", "Field glasses", "Rucksack", "Medic's bag"),
            ],
        };
        Assets.Add(ids);
        ids.UpdateIds();
        Look(HeroLook, 0, 1, 5, 0, 0);
        Look(PlainLook);

        void Look(string name, params int[] colors)
        {
            var look = new PlayerCustomizations { Name = name, Ids = ids };
            look.SetColors(colors);
            Assets.Add(look);
        }
    }

    private static CustomizableCategory Category(string name, params string[] items) => new()
    {
        Name = name, Items = Array.ConvertAll(items, static item => Assets.Add(new CustomizableItem { Name = item, Parts = Pieces.Value[item] })),
    };

    private static Dictionary<string, CustomizablePart[]> Sew()
    {
        var pieces = new Dictionary<string, CustomizablePart[]>
        {
            ["Rifle"] = [Hanger.Hang("Rifle", new FigureMaker().Rifle(), slot: "Weapon").FiresAt(1.18f)],
            ["Sprayer"] = [Hanger.Hang("Sprayer", new FigureMaker().Sprayer(), slot: "Weapon").FiresAt(1.1f)],
            ["Long barrel"] = [Hanger.Hang("Long barrel", new FigureMaker().LongBarrel(), slot: "Weapon").FiresAt(1.72f)],
            ["Hot lamp"] = [Hanger.Hang("Hot lamp", new FigureMaker().HotLamp(), slot: "Weapon").FiresAt(1.05f)],
            ["Fog lamp"] = [Hanger.Hang("Fog lamp", new FigureMaker().FogLamp(), slot: "Weapon").FiresAt(1.1f)],
            [HeroClothes] =
            [
                Hanger.Hang("Work coat", new FigureMaker(101).Coat(White), slot: "Coat", channel: Coat),
                Hanger.Hang("Skin", new FigureMaker(102).Head(White).Hands(White), channel: Skin),
                Hanger.Hang("Trousers", new FigureMaker(103).Legs(White)),
                Hanger.Hang("Scarf", new FigureMaker(104).Scarf(Paint.White), channel: Scarf),
                Hanger.Hang("Lantern", new FigureMaker(104).Lantern()),
                Hanger.Hang("Hair", new FigureMaker(105).Hair(White.Hair), order: 20),
                Hanger.Hang("Cap", new FigureMaker(106).Cap(Paint.Navy), slot: "Hat").Covers(),
            ],
        };
        AddOutfits(pieces);
        AddLoad(GreatBulb, new FigureMaker().GreatBulb());
        AddLoad(BagOfCamp, new FigureMaker().BagOnBack());
        AddLoad(MailSack, new FigureMaker().MailSack());
        AddLoad(Letter, new FigureMaker().Letter());
        AddLoad(Mirror, new FigureMaker().Mirror());
        for (var tier = 1; tier <= 3; tier++)
        {
            pieces[$"Hard hat {tier}"] = [Hanger.Hang($"Hard hat {tier}", new FigureMaker().HardHat(tier), slot: "Hat").Covers().Plain()];
            pieces[$"Rocket rucksack {tier}"] = [Hanger.Hang($"Rocket rucksack {tier}", new FigureMaker().RocketRucksack(tier), slot: "Pack").Plain()];
            pieces[$"Long sight {tier}"] = [Hanger.Hang($"Long sight {tier}", new FigureMaker().LongSight(tier), slot: "Sight").Plain()];
        }
        return pieces;

        void AddLoad(string name, FigureMaker figure) => pieces[name] = [Hanger.Hang(name, figure, slot: "Pack").Outweighs()];
    }

    private static void AddOutfits(Dictionary<string, CustomizablePart[]> pieces)
    {
        pieces["Sun hat"] = [Hanger.Hang("Sun hat", new FigureMaker(201).SunHat(), slot: "Hat", channel: Hat).Covers()];
        pieces["Nightcap"] = [Hanger.Hang("Nightcap", new FigureMaker(202).PointedCap(Color.White), slot: "Hat", channel: Hat).Covers()];
        pieces["Captain's cap"] = [Hanger.Hang("Captain's cap", new FigureMaker(203).CaptainsCap(), slot: "Hat").Covers()];
        pieces["Miner's helmet"] = [Hanger.Hang("Miner's helmet", new FigureMaker(204).Helmet(), slot: "Hat").Covers()];
        pieces["Hair in a knot"] = [Hanger.Hang("Hair in a knot", new FigureMaker(205).Knot(White.Hair), slot: "Hat")];

        pieces["Striped jersey"] = [Hanger.Hang("Striped jersey", new FigureMaker(206).Coat(White).Stripes(Paint.Navy), slot: "Coat", channel: Coat)];
        pieces["Waistcoat"] =
            [Hanger.Hang("Waistcoat", new FigureMaker(207).Coat(White with { Sleeves = Paint.Cream }).Buttons(), slot: "Coat", channel: Coat)];
        pieces["Raincoat"] = [Hanger.Hang("Raincoat", new FigureMaker(208).Coat(White).Skirts(Color.White * 0.94f).Buttons(), slot: "Coat", channel: Coat)];

        pieces["Goggles"] = [Hanger.Hang("Goggles", new FigureMaker(209).GogglesDown(), order: -1, slot: "Eyes")];
        pieces["Field glasses"] = [Hanger.Hang("Field glasses", new FigureMaker(210).FieldGlasses(), slot: "Sight")];
        pieces["Rucksack"] = [Hanger.Hang("Rucksack", new FigureMaker(211).Pack(), slot: "Pack")];
        pieces["Medic's bag"] = [Hanger.Hang("Medic's bag", new FigureMaker(212).MedicBag(), slot: "Bag")];
    }
}
