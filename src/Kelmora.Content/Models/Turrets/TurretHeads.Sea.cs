/*
 * Builds the heads of the searchlight, the sunlamp and the great lamp, the supports under them,
 * and the riveter's head. Methods that take tilt make what follows the aim up and down, those that
 * take head make what only turns, and GreatLampTower goes on the turret itself. Lights and lenses
 * are parts of their own, apart from the housing, so that they can be shown, hidden or moved by
 * name. Supports and heads are sized to fit each other, so a change to one needs a look at the
 * other.
 */
namespace Kelmora.Content.Models;

internal static partial class TurretHeads
{
    /// <summary>A drum on a fork, with a white face.</summary>
    public static void Searchlight(SceneObject tilt)
    {
        var drum = Start(200);
        drum.With(Paint.Tin).Lie(new(0, 0, -0.75f), 10, 0.85f, 1.12f, 1.35f);
        drum.With(Paint.Iron).Lie(new(0, 0, 0.5f), 10, 1.18f, 1.18f, 0.16f);
        for (var fin = 0; fin < 3; fin++)
            drum.With(Paint.Iron).Box(new(0, 1, -0.45f + fin * 0.3f), new(0.9f, 0.3f, 0.12f));
        tilt.Part("Drum", drum);
        tilt.Part("Lens", Start(201).With(Paint.Lens, glows: true).Lie(new(0, 0, 0.62f), 10, 1.02f, 0.9f, 0.12f));
        // The bar's back is at 0.75, just in front of the lens, which ends at 0.74; further back
        // it would sink into the glass.
        tilt.Part("Shutter", Start(202).With(Paint.Iron).Box(new(0, 0, 0.78f), new(0.09f, 1.9f, 0.06f)));
    }

    /// <summary>Holds the drum; it turns, but does not tilt.</summary>
    public static void SearchlightFork(SceneObject head)
    {
        var fork = Start(203);
        // The inner faces are at x -1.2 and 1.2, and the drum's widest ring has radius 1.18, so it
        // tilts between the arms with 0.02 to spare on each side.
        for (var side = -1; side <= 1; side += 2)
            fork.With(Paint.Iron).Box(new(side * 1.3f, 2, 0), new(0.2f, 1.7f, 0.6f), 0.05f);
        fork.With(Paint.Iron).Box(new(0, 1.2f, 0), new(2.8f, 0.2f, 0.7f)).Lantern(new(1.3f, 2.98f, 0));
        head.Part("Fork", fork);
    }

    /// <summary>A lamp in the shape of a sunflower.</summary>
    public static void Sunlamp(SceneObject tilt)
    {
        var heart = Start(210);
        heart.With(Paint.DarkWood).Lie(new(0, 0, -0.1f), 12, 0.95f, 0.95f, 0.24f);
        tilt.Part("Ring", heart);
        tilt.Part("Heart", Start(211).With(Paint.Lens, glows: true).Lie(new(0, 0, 0.12f), 10, 0.78f, 0.6f, 0.16f));
        for (var half = 0; half < 2; half++)
        {
            var petals = Start(212 + half);
            // Each half takes every second petal: the first those at 0, 60 and so on to 300
            // degrees, the second those at 30 to 330. As two meshes, the halves can move against
            // each other.
            for (var i = half; i < 12; i += 2)
            {
                petals.At(default, roll: i * 30);
                // The petal reaches inwards to 1.38 - 0.475 = 0.905, a little under the ring's
                // edge at 0.95, so no gap shows between them.
                petals.With(half == 0 ? Paint.Yellow * 1.2f : Paint.Yellow * 1.08f).Box(new(0, 1.38f, 0), new(0.52f, 0.95f, 0.12f), 0, 0.5f);
            }
            tilt.Part(half == 0 ? "Petals" : "MorePetals", petals);
        }
        tilt.Part("Bud", Start(214).With(Paint.Verdigris).Lie(new(0, 0, -0.5f), 8, 0.3f, 0.8f, 0.42f).Lantern(new(0, 0.66f, -0.42f)));
    }

    /// <summary>
    /// Hangs on head, so it stays upright while the lamp tilts, and stands 0.35 behind the middle.
    /// </summary>
    public static void SunlampStalk(SceneObject head) =>
        head.Part("Stalk", Start(215).With(Paint.Verdigris * 0.9f).Column(new(0, 0.6f, -0.35f), 6, 0.3f, 0.24f, 1.7f));

    /// <summary>
    /// The top of a lighthouse, with a lens on each side. From the first level on, lights burn in it.
    /// </summary>
    public static void GreatLamp(SceneObject tilt)
    {
        var glass = Start(220);
        glass.With(Paint.White).Column(new(0, -0.9f, 0), 8, 1.6f, 1.5f, 1.9f);
        tilt.Part("Glass", glass);
        for (var side = 0; side < 4; side++)
        {
            var lens = Start(221);
            lens.With(Paint.Brass).Lie(new(0, 0, 0), 8, 0.8f, 0.8f, 0.3f);
            lens.With(Paint.Lens * 0.35f).Lie(new(0, 0, 0.2f), 8, 0.6f, 0.48f, 0.18f);
            // Offset and yaw turn together, so each lens looks away from the middle: side 1 lies
            // at (1.4, 0, 0) and faces +x.
            var at = tilt.Joint($"Side{side}", Turn.Euler(0, side * 90, 0).Rotate(new(0, 0, 1.4f)), yaw: side * 90);
            at.Part("Lens", lens);
            // The light is 0.02 wider and longer than the dim glass at the same place, so it
            // covers the glass when it is shown. The number in its name lets a single light be
            // addressed.
            at.Part($"Light{side}", Start(224).With(Paint.Lens, glows: true).Lie(new(0, 0, 0.2f), 8, 0.62f, 0.5f, 0.2f));
        }
        // The dome starts at 1, where the glass ends: -0.9 + 1.9.
        tilt.Part("Dome", Start(222).With(Paint.Verdigris).Column(new(0, 1, 0), 8, 1.7f, 0.5f, 0.95f).With(Paint.Brass).Ball(new(0, 2.1f, 0), new(0.28f)));
    }

    /// <summary>
    /// The tower is a stack in which each column starts at the top of the last: 0, 1.1, 2.1 and
    /// 2.34. Changing one height means moving all those above it. The part is named Foot, as in
    /// TurretFeet.
    /// </summary>
    public static void GreatLampTower(SceneObject turret)
    {
        var tower = Start(223);
        tower.With(Paint.White).Column(default, 9, 2.2f, 2, 1.1f).With(Paint.Red).Column(new(0, 1.1f, 0), 9, 2, 1.9f, 1);
        tower.With(Paint.Iron).Column(new(0, 2.1f, 0), 9, 2.3f, 2.3f, 0.24f).With(Palette.Squad).Column(new(0, 2.34f, 0), 9, 1.8f, 1.8f, 0.16f);
        turret.Part("Foot", tower);
    }

    /// <summary>The head of a hostile turret: a box with spikes.</summary>
    public static void Riveter(SceneObject tilt)
    {
        var box = Start(230);
        box.With(Palette.Rust).Box(new(0, 0, -0.2f), new(1.6f, 1.1f, 1.6f), 0, 0.9f);
        for (var side = -1; side <= 1; side += 2)
        {
            box.With(Soot).Box(new(side * 0.95f, 0.1f, -0.2f), new(0.16f, 1.4f, 1.5f), 0, 0.7f);
            // The upper radius of 0 draws the column out to a point at height 1.6.
            box.With(Soot).Column(new(side * 0.75f, 0.6f, -0.7f), 4, 0.16f, 0, 1);
        }
        box.With(Magenta, glows: true).Box(new(0, 0.58f, 0.05f), new(0.9f, 0.08f, 0.26f)).Box(new(0, 0.2f, 0.61f), new(1.1f, 0.16f, 0.06f));
        tilt.Part("Box", box);
        tilt.Part("Barrel", Start(231).With(Soot).Lie(new(0, -0.1f, 0.6f), 6, 0.4f, 0.24f, 1.3f));
    }
}
