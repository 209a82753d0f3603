/*
 * Builds the heads of the popgun, the stapler and the nailer, all of them below tilt. Each is
 * split into parts by what can move: corks, jaw, nose, nails and reel are apart from the body.
 * Joints sit on the pivots, and the shapes below them are measured from there. Animation clips
 * find parts by name, so renaming one here breaks the clips that use it.
 */
namespace Kelmora.Content.Models;

internal static partial class TurretHeads
{
    /// <summary>
    /// Trails.Pea uses the same colour for the shot, so change both together to keep the peas in
    /// the bowl like those that fly.
    /// </summary>
    private static readonly Color Peas = Color.Hex(0x9CC653);

    /// <summary>A toy trumpet with a bowl of peas on top.</summary>
    public static void Popgun(SceneObject tilt)
    {
        var body = Start(110);
        body.With(Paint.Red).Lie(new(0, 0, -0.72f), 8, 0.46f, 0.54f, 1.15f);
        body.With(Paint.White).Lie(new(0, 0, -0.1f), 8, 0.56f, 0.57f, 0.2f);
        body.With(Paint.Iron).Lie(new(0, 0, -0.86f), 6, 0.2f, 0.3f, 0.16f);
        body.Lantern(new(0, 0.56f, 0.18f));
        tilt.Part("Body", body);

        var bowl = Start(111);
        bowl.With(Paint.Cream).Column(default, 8, 0.16f, 0.54f, 0.42f);
        bowl.With(Peas).Ball(new(0, 0.42f, 0), new(0.46f, 0.24f, 0.46f), 0, 0.12f);
        tilt.Joint("Neck", new(0, 0.42f, -0.42f)).Part("Bowl", bowl);

        // One barrel, or two of them.
        Barrel(tilt.Joint("One", new(0, 0, 0.42f)), 0);
        // Both forms are built, each below its own joint, so that one can be shown without the
        // other. The pair is turned 4 degrees outwards.
        var two = tilt.Joint("Two", new(0, 0, 0.42f));
        Barrel(two.Joint("Left", new(-0.34f, 0, 0), yaw: -4), 1);
        Barrel(two.Joint("Right", new(0.34f, 0, 0), yaw: 4), 2);

        // The number keeps names and seeds apart: 0 to 2 give Horn0 to Horn2 and the seeds 112 to
        // 114, just below the 115 that the corks share.
        static void Barrel(SceneObject joint, int number)
        {
            var horn = Start(112 + number);
            horn.With(Paint.Cream).Lie(default, 8, 0.17f, 0.4f, 1.1f);
            horn.With(Paint.Red).Lie(new(0, 0, 1.02f), 8, 0.42f, 0.44f, 0.12f);
            joint.Part($"Horn{number}", horn);
            // The cork reaches from 1 to 1.3 and the horn's rim ends at 1.14, so 0.16 of it sticks
            // out. As its own part it can leave the horn.
            joint.Part($"Cork{number}", Start(115).With(Paint.Wood).Lie(new(0, 0, 1.0f), 7, 0.26f, 0.3f, 0.3f));
        }
    }

    /// <summary>A long open jaw.</summary>
    public static void Stapler(SceneObject tilt)
    {
        var plate = Start(120);
        plate.With(Paint.Teal).Box(new(0, -0.2f, 0), new(0.8f, 0.2f, 2.9f), 0.05f);
        plate.With(Paint.Iron).Box(new(0, -0.08f, 1.22f), new(0.46f, 0.08f, 0.34f));
        tilt.Part("Plate", plate);
        tilt.Part("Hinge", Start(121).With(Paint.Iron).Bar(new(0, 0.06f, -1.2f), 7, 0.36f, 1));

        var jaw = Start(122);
        jaw.With(Paint.Teal * 1.08f).Box(new(0, 0.1f, 1.35f), new(0.92f, 0.42f, 2.8f), 0.1f);
        jaw.With(Paint.White).Box(new(0, 0.34f, 1.3f), new(0.6f, 0.1f, 1.9f));
        jaw.Lantern(new(0, 0.44f, 0.1f));
        // The joint lies at the hinge, at z -1.2, and the jaw stretches forwards from it to 2.75.
        // The pitch of -17 therefore lifts the front by about 0.8 while the back stays put.
        tilt.Joint("Raised", new(0, 0.12f, -1.2f), pitch: -17).Part("Jaw", jaw);
    }

    /// <summary>A long box with a white reel on its left.</summary>
    public static void Nailer(SceneObject tilt)
    {
        var body = Start(130);
        body.With(Paint.Yellow).Box(new(0, 0, -0.25f), new(0.85f, 0.85f, 1.9f), 0.1f);
        body.With(Paint.Iron).Box(new(0, 0.1f, -1.05f), new(0.9f, 0.5f, 0.24f));
        body.Lantern(new(0, 0.52f, -0.95f));
        tilt.Part("Body", body);
        var nose = Start(131);
        // The nose starts at 0.65, inside the body, which ends at 0.7, so the two join without a
        // gap.
        nose.With(Paint.Iron).Box(new(0, 0, 1.15f), new(0.5f, 0.55f, 1), 0.08f);
        nose.With(Paint.Tin).Box(new(0, 0, 1.72f), new(0.3f, 0.3f, 0.2f));
        tilt.Part("Nose", nose);
        var nails = Start(132);
        // The nails stand in a row from z 0.5 back to -0.52. They start at 0.4, just under the
        // body's top at 0.425, and widen upwards into heads.
        for (var i = 0; i < 4; i++)
            nails.With(Paint.Tin * 1.15f).Column(new(0, 0.4f, 0.5f - i * 0.34f), 4, 0.05f, 0.1f, 0.3f);
        tilt.Part("Nails", nails);
        var reel = Start(133);
        reel.With(Paint.White).Bar(default, 9, 0.72f, 0.42f).With(Paint.Iron).Bar(default, 6, 0.3f, 0.48f);
        // The reel's inner side is at x -0.47, clear of the body's side at -0.425, so it can spin
        // about x without touching it.
        tilt.Joint("Axle", new(-0.68f, 0.1f, -0.15f)).Part("Reel", reel);
    }
}
