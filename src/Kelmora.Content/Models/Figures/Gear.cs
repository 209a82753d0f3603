/*
 * Adds things to carry to a figure under construction, as coloured boxes, columns and balls. Each
 * method picks a bone with On, so that the shapes move with it: the chest for what is worn, the
 * right elbow for what is held. It then returns the same figure, so that calls can be chained
 * before the figure is built. Around the chest, x runs to the right, y up and z forward; along the
 * forearm, negative y leads to the hand and past it. A box lies around its point, while a column
 * starts at its point and grows along y. A colour or a frame set by With or At stays until the
 * next one.
 */
namespace Kelmora.Content.Models;

/// <summary>Things that people carry on their backs, over their shoulders and in their hands.</summary>
public static class Gear
{
    /// <summary>
    /// The Pedlar's coat in People has the same value, so the strap of his pack matches it only
    /// while both are changed together.
    /// </summary>
    private static readonly Color Leather = Color.Hex(0x8E5F3C);
    private static readonly Color Paper = Color.Hex(0xEFE6CF);

    /// <summary>The position of the lantern's light, relative to the chest.</summary>
    public static readonly Vector3 LanternPlace = new(-0.8f, 1.2f, -0.3f);

    public static FigureMaker Pack(this FigureMaker figure)
    {
        figure.On(Bone.Chest).With(Paint.Canvas).Box(new Vector3(0, 0.36f, -0.3f), new Vector3(0.44f, 0.5f, 0.26f), 0.05f);
        return figure;
    }

    /// <summary>
    /// The colour is set once and holds for both boxes: the ring around the neck and the loose end,
    /// which hangs in front, a little to the right and tilted by 8 degrees.
    /// </summary>
    public static FigureMaker Scarf(this FigureMaker figure, Color color)
    {
        var shapes = figure.On(Bone.Chest).With(color).Box(new Vector3(0, 0.66f, 0.02f), new Vector3(0.46f, 0.13f, 0.42f), 0.03f);
        shapes.At(new Vector3(0.12f, 0.5f, 0.23f), roll: 8).Box(default, new Vector3(0.14f, 0.34f, 0.06f));
        return figure;
    }

    /// <summary>Adds a lantern on a pole over the left shoulder.</summary>
    public static FigureMaker Lantern(this FigureMaker figure)
    {
        var shapes = figure.On(Bone.Chest);
        // The box reaches from -0.2 to 0.9 along the tilted pole, so its top comes out near x
        // -0.46, y 1.48, where the cross arm below begins. Changing the tilt or the length means
        // moving that arm too.
        shapes.At(new Vector3(-0.3f, 0.62f, -0.12f), pitch: -14, roll: 10).With(Paint.Wood).Box(new Vector3(0, 0.35f, 0), new Vector3(0.06f, 1.1f, 0.06f));
        shapes.At(new Vector3(-0.48f, 1.5f, -0.3f), roll: 78).With(Paint.Wood).Box(new Vector3(0, 0.16f, 0), new Vector3(0.05f, 0.5f, 0.05f));
        // Each At is measured from the bone and not from the last frame. From here on, heights
        // count from 0.1 below the light, so the glowing glass, from -0.01 to 0.29, encloses it.
        // People puts the real light at the same LanternPlace.
        shapes.At(LanternPlace - new Vector3(0, 0.1f, 0));
        shapes.With(Palette.BaseMetal).Column(new Vector3(0, 0.29f, 0), 6, 0.22f, 0.06f, 0.16f).Column(new Vector3(0, -0.06f, 0), 6, 0.17f, 0.17f, 0.05f);
        shapes.With(Palette.Held, glows: true).Column(new Vector3(0, -0.01f, 0), 6, 0.15f, 0.15f, 0.3f);
        return figure;
    }

    /// <summary>
    /// Also serves as the first tier of LongSight in Headwear.
    /// </summary>
    public static FigureMaker FieldGlasses(this FigureMaker figure)
    {
        figure.On(Bone.Chest).With(Outfit.Boot).Box(new Vector3(0, 0.42f, 0.24f), new Vector3(0.1f, 0.08f, 0.08f));
        for (var side = -1; side <= 1; side += 2)
        {
            var shapes = figure.On(Bone.Chest);
            // A pitch of 90 turns the y axis forward, so the tubes grow out from the chest. Each
            // is 0.13 long, and its lens starts at exactly that height.
            shapes.At(new Vector3(side * 0.075f, 0.42f, 0.18f), pitch: 90);
            shapes.With(Outfit.Boot).Column(default, 6, 0.05f, 0.07f, 0.13f).With(Palette.Squad).Column(new Vector3(0, 0.13f, 0), 6, 0.055f, 0.055f, 0.01f);
        }
        return figure;
    }

    /// <summary>Adds a teal bag with a white square at the left hip.</summary>
    public static FigureMaker MedicBag(this FigureMaker figure)
    {
        var shapes = figure.On(Bone.Chest).With(Paint.Teal).Box(new Vector3(-0.38f, 0.04f, 0.02f), new Vector3(0.2f, 0.34f, 0.42f), 0.03f);
        // The bag's outer face is at x -0.48. The square reaches from -0.475 to -0.505, so it
        // stands out instead of flickering in the same plane.
        shapes.With(Paint.White).Box(new Vector3(-0.49f, 0.04f, 0.02f), new Vector3(0.03f, 0.16f, 0.16f));
        return figure;
    }

    /// <summary>A light bulb that is larger than a head, tied to a wooden frame on the back.</summary>
    public static FigureMaker GreatBulb(this FigureMaker figure)
    {
        var shapes = figure.On(Bone.Chest).With(Paint.DarkWood).Box(new Vector3(0, -0.06f, -0.42f), new Vector3(0.5f, 0.07f, 0.42f));
        for (var side = -1; side <= 1; side += 2)
            shapes.Box(new Vector3(side * 0.2f, 0.4f, -0.24f), new Vector3(0.07f, 1, 0.07f));
        // The socket stands on the shelf, whose top is at y -0.025, and ends at 0.32, under the
        // bulb.
        shapes.With(Palette.BaseMetal).Column(new Vector3(0, -0.02f, -0.5f), 8, 0.22f, 0.22f, 0.34f);
        shapes.With(Palette.Held, glows: true).Ball(new Vector3(0, 0.72f, -0.62f), new Vector3(0.5f));
        return figure;
    }

    /// <summary>The Medic's cream bag with a red cross, on the back.</summary>
    public static FigureMaker BagOnBack(this FigureMaker figure)
    {
        var shapes = figure.On(Bone.Chest).With(Paint.Cream).Box(new Vector3(0, 0.26f, -0.34f), new Vector3(0.74f, 0.48f, 0.3f), 0.03f);
        // Two crossed bars of equal depth make the cross. They begin inside the bag, whose back
        // face is at z -0.49, and end at -0.515.
        shapes.With(Paint.Red).Box(new Vector3(0, 0.28f, -0.5f), new Vector3(0.32f, 0.11f, 0.03f)).Box(new Vector3(0, 0.28f, -0.5f), new Vector3(0.11f, 0.32f, 0.03f));
        return figure;
    }

    /// <summary>A sack on the back, from which three letters stick out.</summary>
    public static FigureMaker MailSack(this FigureMaker figure)
    {
        // The last With changes the colour after the sack is drawn, so the letters in the loop
        // come out as paper.
        var shapes = figure.On(Bone.Chest).With(Paint.Canvas).Box(new Vector3(0, 0.28f, -0.32f), new Vector3(0.56f, 0.46f, 0.26f), 0.04f).With(Paper);
        // The letters fan out: i = -1 leans left by 9 degrees, 0 is upright and 1 leans right.
        // Each spans about 0.45 to 0.67 in height, so its foot is hidden in the sack, which ends
        // at 0.51.
        for (var i = -1; i <= 1; i++)
            shapes.At(new Vector3(i * 0.1f, 0.56f, -0.34f + i * 0.06f), roll: i * -9).Box(default, new Vector3(0.3f, 0.22f, 0.04f));
        return figure;
    }

    /// <summary>One large envelope with a seal, flat on the back.</summary>
    public static FigureMaker Letter(this FigureMaker figure)
    {
        var shapes = figure.On(Bone.Chest).At(new Vector3(0, 0.34f, -0.22f), roll: 12).With(Paper).Box(default, new Vector3(0.5f, 0.34f, 0.04f));
        // The seal shares the envelope's frame and so turns with it. Negative z puts it on the
        // side that faces away from the back.
        shapes.With(Paint.Red).Box(new Vector3(0, 0, -0.03f), new Vector3(0.1f, 0.1f, 0.03f));
        return figure;
    }

    /// <summary>The mirror of a searchlight, as large as the back it hangs on.</summary>
    public static FigureMaker Mirror(this FigureMaker figure)
    {
        // A pitch of -90 makes the columns grow backwards. The lens ends at 0.1 and the brass at
        // 0.08, so the lens shows above its rim.
        var shapes = figure.On(Bone.Chest).At(new Vector3(0, 0.3f, -0.24f), pitch: -90).With(Paint.Brass).Column(default, 12, 0.4f, 0.4f, 0.08f);
        shapes.With(Paint.Lens, glows: true).Column(new Vector3(0, 0.04f, 0), 12, 0.33f, 0.33f, 0.06f);
        return figure;
    }

    public static FigureMaker HandLamp(this FigureMaker figure)
    {
        // From the far end, the foot fills -0.82 to -0.78, the glass -0.78 to -0.56 and the top
        // -0.56 to -0.44. The parts meet exactly, so a change to one height shifts its neighbours.
        var shapes = figure.On(Bone.RightElbow).With(Palette.BaseMetal).Column(new Vector3(0, -0.56f, 0), 6, 0.13f, 0.05f, 0.12f);
        shapes.Column(new Vector3(0, -0.82f, 0), 6, 0.12f, 0.12f, 0.04f).With(Palette.Held, glows: true)
            .Column(new Vector3(0, -0.78f, 0), 6, 0.1f, 0.1f, 0.22f);
        return figure;
    }

    /// <summary>Adds a pack that is larger than its owner, with pans on it and a blue roll on top.</summary>
    public static FigureMaker PedlarsPack(this FigureMaker figure)
    {
        var shapes = figure.On(Bone.Chest).With(Paint.Canvas).Box(new Vector3(0, 0.5f, -0.46f), new Vector3(0.8f, 1.1f, 0.5f), 0.08f, 1.1f);
        shapes.With(Leather).Box(new Vector3(0, 0.34f, -0.46f), new Vector3(0.86f, 0.1f, 0.55f));
        // Rolled by -90, the column grows to the right. It starts at x -0.62 and is 1.24 long,
        // which centres the roll on the pack.
        shapes.At(new Vector3(-0.62f, 1.2f, -0.46f), roll: -90).With(Palette.Squad).Column(default, 7, 0.19f, 0.19f, 1.24f);
        for (var side = -1; side <= 1; side += 2)
        {
            // The roll follows the side, so that both pans face outwards. The right one hangs at
            // 0.74 and the left one at 0.5.
            shapes.At(new Vector3(side * 0.48f, 0.62f + side * 0.12f, -0.46f), roll: side * -90);
            shapes.With(side < 0 ? Paint.Copper : Palette.Panel).Column(default, 7, 0.2f, 0.17f, 0.07f);
        }
        return figure;
    }

    public static FigureMaker Wrench(this FigureMaker figure)
    {
        var shapes = figure.On(Bone.RightElbow).With(Palette.Panel).Box(new Vector3(0, -0.62f, 0), new Vector3(0.07f, 0.5f, 0.1f));
        // The two prongs start at the crossbar below and reach to -1.04, which leaves the jaw open
        // at the far end.
        for (var side = -1; side <= 1; side += 2)
            shapes.Box(new Vector3(0, -0.94f, side * 0.08f), new Vector3(0.07f, 0.2f, 0.07f));
        shapes.Box(new Vector3(0, -0.84f, 0), new Vector3(0.08f, 0.07f, 0.24f));
        return figure;
    }

    public static FigureMaker Rifle(this FigureMaker figure)
    {
        // The barrel ends 1.145 from the elbow. The stock overlaps it by 0.025, so no gap shows
        // between them.
        figure.On(Bone.RightElbow).With(Outfit.Boot).Box(new Vector3(0, -0.72f, 0), new Vector3(0.11f, 0.85f, 0.15f))
            .With(Paint.DarkWood).Box(new Vector3(0, -0.2f, -0.02f), new Vector3(0.1f, 0.24f, 0.17f));
        return figure;
    }

    public static FigureMaker Sprayer(this FigureMaker figure)
    {
        // Both columns start at their far ends and grow back towards the elbow, so the first
        // radius is the one at the mouth: the nozzle widens from 0.1 to 0.2.
        figure.On(Bone.RightElbow).With(Paint.Copper).Column(new Vector3(0, -0.78f, 0), 6, 0.17f, 0.17f, 0.34f)
            .With(Paint.Brass).Column(new Vector3(0, -1.06f, 0), 6, 0.2f, 0.1f, 0.28f);
        return figure;
    }

    public static FigureMaker LongBarrel(this FigureMaker figure)
    {
        // The barrel runs from -0.2 to -1.7, and the sight lies beside it at z 0.13, clear of its
        // surface.
        var shapes = figure.On(Bone.RightElbow).With(Palette.BaseMetal).Box(new Vector3(0, -0.95f, 0), new Vector3(0.09f, 1.5f, 0.11f));
        shapes.With(Paint.Brass).Column(new Vector3(0, -0.75f, 0.13f), 6, 0.06f, 0.06f, 0.44f).With(Paint.DarkWood)
            .Box(new Vector3(0, -0.2f, -0.03f), new Vector3(0.1f, 0.3f, 0.17f));
        return figure;
    }

    public static FigureMaker HotLamp(this FigureMaker figure)
    {
        // The lens starts 0.04 beyond the housing and overlaps it by 0.01, so the light shows at
        // the front.
        figure.On(Bone.RightElbow).With(Paint.Red).Column(new Vector3(0, -0.98f, 0), 7, 0.24f, 0.16f, 0.54f)
            .With(Paint.Lens, glows: true).Column(new Vector3(0, -1.02f, 0), 7, 0.19f, 0.21f, 0.05f);
        return figure;
    }

    public static FigureMaker FogLamp(this FigureMaker figure)
    {
        // The tank ends at -0.76, where the horn begins and widens from 0.16 to 0.38. The glowing
        // ball sits at the mouth and sticks out of it.
        figure.On(Bone.RightElbow).With(Color.Hex(0x5E9A8C)).Column(new Vector3(0, -0.76f, 0), 7, 0.16f, 0.14f, 0.32f)
            .With(Paint.Cream).Column(new Vector3(0, -1.06f, 0), 7, 0.38f, 0.16f, 0.3f)
            .With(Color.Hex(0xC9F1FF), glows: true).Ball(new Vector3(0, -1.04f, 0), new Vector3(0.13f));
        return figure;
    }

    /// <summary>Adds a rucksack with fireworks, one for each tier. The middle one of three is cream.</summary>
    public static FigureMaker RocketRucksack(this FigureMaker figure, int tier)
    {
        var shapes = figure.On(Bone.Chest).With(Paint.Canvas).Box(new Vector3(0, 0.08f, -0.35f), new Vector3(0.58f, 0.36f, 0.38f), 0.04f);
        for (var i = 0; i < tier; i++)
        {
            // The tips of the fireworks end below the brim of a hat.
            var x = (i - (tier - 1) / 2f) * 0.26f;
            shapes.With(tier == 3 && i == 1 ? Paint.Cream : Paint.Red).Column(new Vector3(x, 0.04f, -0.38f), 6, 0.14f, 0.14f, 0.72f);
            // The tip starts at 0.76, where the tube of 0.72 from 0.04 ends, and closes at 1.0.
            shapes.With(Paint.Navy).Column(new Vector3(x, 0.76f, -0.38f), 6, 0.15f, 0.02f, 0.24f);
        }
        return figure;
    }
}
