/*
 * Builds the bosses as animated scene objects. Each public method calls Start for a sleeping body
 * with a broad chest, hangs hat, tool and trimmings on its joints, and calls Finish for mesh,
 * skeleton and animator. The parts of a figure go through one ModelMaker, and On chooses the joint
 * for the solids that follow, so finish one joint before the next call of On. Positions are
 * measured from the joint, before Finish scales the figure up.
 */
using Kelmora.Engine.Animation;

namespace Kelmora.Content.Models;

/// <summary>
/// The bosses: sleepers three times as tall as a man, who dream of their trade. The player sees them from above, so a
/// new one needs a hat, one thing in the hand, and a colour that no other has.
/// </summary>
public static class Bosses
{
    private static readonly Color Straw = Color.Hex(0xCDAE62);
    private static readonly Color Mustard = Color.Hex(0xC99A35);
    private static readonly Color Leather = Color.Hex(0x8E5F3C);
    private static readonly Color Orange = Color.Hex(0xDE7A32);
    private static readonly Color Oilskin = Color.Hex(0xD8B23E);
    private static readonly Color Plum = Color.Hex(0x6D5A78);
    private static readonly Color Night = Color.Hex(0x3E4263);

    /// <summary>
    /// Made by the first boss that is finished and shared by the later ones, so a change to it
    /// shows in all of them.
    /// </summary>
    private static AnimatorController? _moves;

    public static SceneObject Gardener()
    {
        var figure = Start(301, Sleepers.Nightclothes[0], Sleepers.Nightclothes[0], Sleepers.Rags);
        // At 0.74 the leaves lie on the shoulders, because the chest that Start asks for is 0.72
        // high.
        for (var side = -1; side <= 1; side += 2)
            figure.On(Bone.Chest).With(Sleepers.Leaf).Ball(new Vector3(side * 0.4f, 0.74f, -0.06f), new Vector3(0.3f, 0.24f, 0.3f), 0, 0.12f)
                .With(Paint.Red).Ball(new Vector3(side * 0.5f, 0.94f, 0.06f), new Vector3(0.1f));
        Brim(figure, Straw, 0.66f, 0.34f, 0.26f, Sleepers.Leaf);
        // A rake, teeth down.
        Pole(figure, Paint.Wood, 1.3f).With(Palette.BaseMetal).Box(new Vector3(0, -1.5f, 0), new Vector3(0.06f, 0.06f, 0.6f))
            .Box(new Vector3(0, -1.58f, -0.2f), new Vector3(0.04f, 0.14f, 0.1f))
            .Box(new Vector3(0, -1.58f, 0.2f), new Vector3(0.04f, 0.14f, 0.1f));
        return Finish("Gardener", figure, 2.9f);
    }

    public static SceneObject Postman()
    {
        var figure = Start(302, Mustard, Mustard, Paint.Navy);
        // The cap ends at 0.61, so the white box, centred at 0.63 and 0.05 high, shows on top of
        // it.
        var cap = figure.On(Bone.Head).With(Mustard).Column(new Vector3(0, 0.4f, 0), 8, 0.3f, 0.42f, 0.16f)
            .Column(new Vector3(0, 0.56f, 0), 8, 0.42f, 0.34f, 0.05f);
        cap.With(Outfit.Boot).Box(new Vector3(0, 0.4f, 0.32f), new Vector3(0.42f, 0.05f, 0.2f))
            // Seen from above, the boss looks like a letter.
            .With(Paint.White).Box(new Vector3(0, 0.63f, 0), new Vector3(0.5f, 0.05f, 0.32f));
        var bag = figure.On(Bone.Chest).With(Leather).Box(new Vector3(-0.44f, 0.1f, -0.1f), new Vector3(0.3f, 0.5f, 0.56f), 0.04f);
        for (var letter = -1; letter <= 1; letter++)
            bag.With(Paint.White).Box(new Vector3(-0.44f, 0.4f, -0.1f + letter * 0.14f), new Vector3(0.24f, 0.2f, 0.03f));
        figure.On(Bone.RightElbow).With(Paint.White).Box(new Vector3(0, -0.52f, 0.04f), new Vector3(0.05f, 0.26f, 0.36f));
        return Finish("Postman", figure, 2.9f);
    }

    public static SceneObject Roadmender()
    {
        var figure = Start(303, Orange, Sleepers.Slate, Sleepers.Slate);
        figure.On(Bone.Chest).With(Paint.White).Box(new Vector3(0, 0.22f, 0), new Vector3(0.61f, 0.08f, 0.41f))
            .Box(new Vector3(0, 0.44f, 0), new Vector3(0.63f, 0.08f, 0.42f));
        figure.On(Bone.Head).With(Orange).Box(new Vector3(0, 0.46f, 0), new Vector3(0.78f, 0.06f, 0.78f)).Column(new Vector3(0, 0.49f, 0), 7, 0.3f, 0.22f, 0.2f)
            .With(Paint.White).Column(new Vector3(0, 0.69f, 0), 7, 0.22f, 0.15f, 0.16f).With(Orange).Column(new Vector3(0, 0.85f, 0), 7, 0.15f, 0.07f, 0.2f);
        var sign = Pole(figure, Palette.Panel, 1);
        // Tips the solids that follow, still on the same joint, so that the disc stands on edge.
        // Its radius of 0.46 reaches up to -1.16, just over the pole's end at -1.2.
        sign.At(new Vector3(0, -1.62f, -0.03f), pitch: 90);
        // The red disc goes from -0.02 to 0.07 through a white one from 0 to 0.05, and the bar
        // from -0.03 to 0.09, so both faces show all three.
        sign.With(Paint.White).Column(default, 8, 0.46f, 0.46f, 0.05f).With(Palette.Danger).Column(new Vector3(0, -0.02f, 0), 8, 0.41f, 0.41f, 0.09f)
            .With(Paint.White).Box(new Vector3(0, 0.03f, 0), new Vector3(0.56f, 0.12f, 0.14f));
        return Finish("Roadmender", figure, 3);
    }

    public static SceneObject Ferryman()
    {
        var figure = Start(304, Oilskin, Oilskin, Sleepers.Slate);
        Brim(figure, Oilskin, 0.52f, 0.32f, 0.24f);
        // A lifebuoy around the waist.
        for (var part = 0; part < 8; part++)
        {
            var shapes = figure.On(Bone.Chest);
            // The offset is turned by the same angle as the box, so each box lies along the ring.
            // At a radius of 0.46 a side of the octagon needs about 0.38, which a length of 0.4
            // covers.
            shapes.At(Turn.Euler(0, part * 45, 0).Rotate(new(0, 0.08f, 0.46f)), yaw: part * 45);
            shapes.With(part % 2 == 0 ? Paint.White : Palette.Danger).Box(default, new Vector3(0.4f, 0.2f, 0.2f));
        }
        // A pole starts at -0.2 and ends at -0.2 - length, here -1.7. The blade, from -1.55 to
        // -2.15, overlaps that end and has to move if the length changes.
        Pole(figure, Paint.Wood, 1.5f).Box(new Vector3(0, -1.85f, 0), new Vector3(0.07f, 0.6f, 0.3f), 0, 0.6f);
        return Finish("Ferryman", figure, 3);
    }

    public static SceneObject Bellringer()
    {
        var figure = Start(305, Plum, Plum, Plum * 0.8f);
        // The bell comes down over the eyes.
        figure.On(Bone.Head).With(Paint.Brass).Column(new Vector3(0, 0.24f, 0), 8, 0.66f, 0.6f, 0.1f).With(Paint.Verdigris)
            .Column(new Vector3(0, 0.34f, 0), 8, 0.58f, 0.38f, 0.24f)
            .Column(new Vector3(0, 0.58f, 0), 8, 0.38f, 0.2f, 0.2f).With(Paint.Brass).Box(new Vector3(0, 0.86f, 0), new Vector3(0.3f, 0.16f, 0.1f));
        Pole(figure, Color.Hex(0xC8B58C), 1.1f).With(Paint.Red).Column(new Vector3(0, -1.62f, 0), 6, 0.09f, 0.09f, 0.34f);
        return Finish("Bellringer", figure, 3.1f);
    }

    /// <summary>The night watchman, whose lantern is dark until he sits down.</summary>
    public static SceneObject NightWatch()
    {
        var figure = Start(306, Night, Night, Night * 0.85f);
        // The gown hangs on the hips, so it keeps its shape while the legs swing beneath it.
        figure.On(Bone.Hips).With(Night * 0.95f).Column(new Vector3(0, -0.5f, 0), 7, 0.5f, 0.32f, 0.54f).With(Sleepers.Pillow)
            .Column(new Vector3(0, -0.54f, 0), 7, 0.53f, 0.51f, 0.08f);
        figure.On(Bone.Head).With(Sleepers.Pillow).Column(new Vector3(0, 0.34f, 0), 8, 0.38f, 0.37f, 0.1f).With(Night * 1.5f)
            .Column(new Vector3(0, 0.42f, 0), 8, 0.34f, 0.2f, 0.26f);
        // The tip of the cap has the Tail joint to itself, so that the poses can let it lag behind
        // the head.
        figure.On(Bone.Tail).With(Night * 1.5f).Column(new Vector3(0, 0.14f, 0.06f), 6, 0.19f, 0.07f, 0.56f).With(Color.Hex(0xF2D65C))
            .Ball(new Vector3(0, 0.8f, 0.06f), new Vector3(0.17f));
        Pole(figure, Paint.Wood, 1.2f).With(Color.Hex(0x59656B)).Column(new Vector3(0, -1.86f, 0), 4, 0.24f, 0.2f, 0.4f).With(Palette.BaseMetal)
            .Column(new Vector3(0, -1.48f, 0), 4, 0.27f, 0.27f, 0.07f);
        return Finish("Night Watch", figure, 3.6f);
    }

    /// <summary>
    /// IsAsleep gives narrow slits for eyes and leaves out the nape. The chest is 0.12 wider than
    /// usual, for which FigureMaker moves the arms out by about 0.067 and makes them about 1.11
    /// times as thick.
    /// </summary>
    private static FigureMaker Start(int seed, Color chest, Color sleeves, Color trousers) =>
        new FigureMaker(seed, 0.06f).Body(new(Sleepers.Skin, chest, sleeves, trousers, Sleepers.Rags) { IsAsleep = true }, new(0.68f, 0.72f, 0.44f));

    /// <summary>
    /// Stacks brim, band and crown, each starting a little below the top of the one before, so that
    /// no gap opens. Without a colour in crowned, the crown takes the brim's colour times 1.05.
    /// </summary>
    private static void Brim(FigureMaker figure, Color color, float radius, float crown, float height, Color? crowned = null) =>
        figure.On(Bone.Head).With(color).Column(new Vector3(0, 0.36f, 0), 8, radius, radius * 0.82f, 0.07f)
            .With(color * 0.8f).Column(new Vector3(0, 0.42f, 0), 8, crown * 1.06f, crown * 1.06f, 0.05f).With(crowned ?? color * 1.05f)
            .Column(new Vector3(0, 0.45f, 0), 8, crown, crown * 0.66f, height);

    /// <summary>Puts a pole into the boss's right hand, held before him.</summary>
    private static ModelMaker Pole(FigureMaker figure, Color color, float length) =>
        figure.On(Bone.RightElbow).With(color).Box(new Vector3(0, -0.2f - length / 2, 0), new Vector3(0.07f, length, 0.07f));

    /// <summary>
    /// Has to come last: the mesh is built here, so solids added afterwards would be missing from
    /// it.
    /// </summary>
    private static SceneObject Finish(string name, FigureMaker figure, float scale) =>
        figure.Build(name, _moves ??= SleeperMoves.Make("Boss", Gait.Boss), scale);
}
