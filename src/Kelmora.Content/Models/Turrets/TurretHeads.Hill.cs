/*
 * Builds the heads of the sprinkler, the foghorn and the welder. Each method adds its fixed parts
 * straight to tilt and puts those that can move on joints with names of their own. FoghornPost
 * hangs on head instead, so the horn tilts above a post that stays upright. Lie stretches a shape
 * along +z from its place and Column along +y, so the end of one piece is its start plus its
 * length.
 */
namespace Kelmora.Content.Models;

internal static partial class TurretHeads
{
    /// <summary>A round kettle with two arms.</summary>
    public static void Sprinkler(SceneObject tilt)
    {
        var kettle = Start(140);
        kettle.With(Paint.Copper).Ball(default, new(0.88f, 0.82f, 0.88f), 1);
        kettle.With(Paint.Copper * 1.15f).Column(new(0, 0.74f, 0), 8, 0.4f, 0.24f, 0.22f);
        kettle.Lantern(new(0, 0.5f, -0.76f));
        tilt.Part("Kettle", kettle);
        var valve = Start(141);
        // The stem starts 0.12 below the joint, at 0.96, which is just the top of the kettle's
        // neck: 0.74 + 0.22.
        valve.With(Paint.Red).Column(new(0, 0, 0), 6, 0.34f, 0.34f, 0.1f).With(Paint.Iron).Column(new(0, -0.12f, 0), 5, 0.08f, 0.08f, 0.3f);
        tilt.Joint("Lid", new(0, 1.08f, 0)).Part("Valve", valve);
        for (var side = -1; side <= 1; side += 2)
        {
            var arm = Start(142);
            arm.With(Paint.Copper * 0.9f).Lie(default, 6, 0.2f, 0.13f, 1.05f);
            arm.With(Paint.Cream).Lie(new(0, 0, 1), 8, 0.16f, 0.48f, 0.26f);
            // The sign of side mirrors place and yaw, so that the arms spread outwards; the
            // negative pitch lifts both. The two meshes are alike, and just the joints' names tell
            // left from right.
            tilt.Joint(side < 0 ? "LeftArm" : "RightArm", new(side * 0.3f, 0.18f, 0.6f), yaw: side * 22, pitch: -14).Part("Arm", arm);
        }
    }

    /// <summary>One huge red flower of a horn.</summary>
    public static void Foghorn(SceneObject tilt)
    {
        var tank = Start(150);
        tank.With(Paint.Verdigris).Lie(new(0, -0.05f, -1.25f), 9, 0.5f, 0.55f, 1.1f);
        tank.With(Paint.Brass).Lie(new(0, -0.05f, -0.78f), 9, 0.58f, 0.58f, 0.14f);
        tank.With(Paint.Cream).Lie(new(0, -0.05f, -0.45f), 9, 0.58f, 0.58f, 0.12f);
        tank.Lantern(new(0, 0.62f, -1));
        tilt.Part("Tank", tank);
        tilt.Part("Neck", Start(151).With(Paint.Brass).Lie(new(0, 0, -0.15f), 8, 0.2f, 0.42f, 0.65f));
        var bell = Start(152);
        bell.With(Paint.Brass).Lie(default, 10, 0.42f, 1.2f, 0.85f);
        bell.With(Paint.Red).Lie(new(0, 0, 0.8f), 10, 1.12f, 1.14f, 0.1f);
        // It ends at 0.94, a little in front of the red rim's end at 0.9, and so shows as a dark
        // throat.
        bell.With(Soot).Lie(new(0, 0, 0.84f), 8, 0.34f, 0.34f, 0.1f);
        // The neck ends at 0.5 with radius 0.42, the radius the bell starts with. The joint at
        // 0.46 lets the two overlap, so no gap opens when the bell is pitched.
        tilt.Joint("Mouth", new(0, 0, 0.46f), pitch: -12).Part("Bell", bell);
    }

    /// <summary>Holds the horn; it turns, but does not tilt.</summary>
    public static void FoghornPost(SceneObject head) => head.Part("Post", Start(153).With(Paint.Iron).Column(new(0, 1.2f, 0), 6, 0.26f, 0.2f, 1.1f));

    /// <summary>Two bottles, a mask, a bent arm.</summary>
    public static void Welder(SceneObject tilt)
    {
        for (var side = -1; side <= 1; side += 2)
        {
            // The seeds are 159 and 161, which leaves 162 and up for the parts below.
            var bottle = Start(160 + side);
            bottle.With(side < 0 ? Paint.Cream : Paint.Red).Column(new(0, -0.7f, 0), 8, 0.38f, 0.38f, 1.4f);
            // The shoulder has no With, so it keeps the bottle's colour. It starts at 0.7, where
            // the bottle ends, and the valve follows at 1.
            bottle.Column(new(0, 0.7f, 0), 8, 0.38f, 0.12f, 0.3f).With(Paint.Iron).Column(new(0, 1, 0), 5, 0.1f, 0.1f, 0.2f);
            tilt.Joint(side < 0 ? "LeftRack" : "RightRack", new(side * 0.42f, 0.35f, -0.62f), pitch: 6).Part("Bottle", bottle);
        }
        var mask = Start(162);
        mask.With(Paint.Iron).Box(new(0, 0.05f, 0.15f), new(1.35f, 1.35f, 0.7f), 0.2f, 0.85f);
        mask.With(Paint.Ice, glows: true).Box(new(0, 0.3f, 0.5f), new(0.9f, 0.26f, 0.1f));
        mask.Lantern(new(0, 0.84f, 0.15f));
        tilt.Part("Mask", mask);
        var arm = Start(163);
        arm.With(Paint.Brass).Lie(new(0.62f, -0.3f, 0.1f), 6, 0.13f, 0.1f, 1.2f);
        // The nozzle leaves the arm just before its end at z 1.3, and bends inwards. Its 0.75 end
        // near (0.28, -0.14, 1.9), which is where the Tip joint puts the flame; change these
        // angles and that joint together.
        arm.At(new(0.62f, -0.3f, 1.25f), pitch: 78, yaw: -28);
        arm.With(Paint.Iron).Column(default, 6, 0.1f, 0.06f, 0.75f).At(default);
        tilt.Part("Torch", arm);
        tilt.Joint("Tip", new(0.3f, -0.12f, 1.86f)).Part("Flame", Start(164).With(Paint.Ice, glows: true).Ball(default, new(0.2f)));
    }
}
