/*
 * Builds the crate template in code and registers it in a catalogue, from which Turret fetches it
 * again. Make has to run before Turret is read. The visible boards and bow hang under the joint
 * "Hull", which the clips move by that name, while the colliders sit outside it and stay still
 * when the crate hops.
 */
using Kelmora.Bases;
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Collision;

namespace Kelmora.Content.Kinds;

/// <summary>The crates in which turrets arrive.</summary>
public static class Crates
{
    public const string Keyword = "Crate";

    private static readonly Color Boards = Color.Hex(0x9A7A50);
    private static readonly Color Ribbon = Color.Hex(0xC4533C);

    /// <summary>The catalogue in which saved crates are looked up.</summary>
    public const string All = "Crates";

    /// <summary>
    /// Looks the crate up at each read. The id has to match the FileId set in Make, or the lookup
    /// finds nothing.
    /// </summary>
    public static ECrate Turret => (ECrate)Assets.Find<BuildingCollection>(All)!.FindByFileId("crate")!;

    internal static void Make()
    {
        var box = new SceneObject("Crate") { Layer = Layers.Pick };
        var crate = box.Add<ECrate>();
        crate.Type =
            Assets.Add(new BuildingType
            {
                Name = "Crate", FileId = "crate", Description = "Something knocks from inside.", Icon = Icons.Crate,
                Keywords = [Keyword], Size = new(1.4f, 1.4f)
            });
        // A mask with the single bit of layer 10, the layer on which the "Reach" sphere below is
        // put.
        crate.InteractionMask = 1 << Layers.Slots;
        crate.Sound_Open = SoundTable.Find("crate opens");
        var hull = box.Joint("Hull", default);
        // Each side is the same flat panel, 1.16 wide and 0.1 thick, turned into place. The front,
        // pitched by 90, stands from 0.02 to 1.18 in height, between the bottom at 0.06 and the
        // lid at 1.14.
        foreach (var (name, place, pitch, roll) in ((string, Vector3, float, float)[])
        [
            ("Bottom", new(0, 0.06f, 0), 0, 0), ("Lid", new(0, 1.14f, 0), 0, 0), ("Front", new(0, 0.6f, 0.54f), 90, 0),
            ("Back", new(0, 0.6f, -0.54f), 90, 0), ("Left", new(-0.54f, 0.6f, 0), 0, 90), ("Right", new(0.54f, 0.6f, 0), 0, 90),
        ])
            hull.Joint(name, place, pitch: pitch, roll: roll).Part($"{name} boards", Side(name == "Lid"));
        hull.Part("Bow", Bow(), new(0, 1.2f, 0));

        // The last keys, at 0.46, are back at rest, so in each round of 2 the crate hops twice and
        // then waits.
        crate.BouceAnimation = new AnimationClip("Hop", 2, loops: true)
            .Move("Hull", (0, default), (0.14f, new(0, 0.24f, 0)), (0.28f, default), (0.38f, new(0, 0.08f, 0)), (0.46f, default))
            .Turn("Hull", (0, default), (0.14f, new(0, 6, 5)), (0.28f, default), (0.38f, new(0, -3, -3)), (0.46f, default));
        crate.AppearAnimation = new AnimationClip("Land", 0.4f)
            .Scale("Hull", (0, new(1.15f, 0.7f, 1.15f)), (0.14f, new(0.92f, 1.14f, 0.92f)), (0.4f, Vector3.One));
        crate.OpenAnimation = new AnimationClip("Open", 0.3f).Scale("Hull", (0, Vector3.One), (0.3f, new(1.2f)));

        box.Add(new BoxCollider { Centre = new(0, 0.7f, 0), Size = new(1.7f, 1.6f, 1.7f) });
        var reach = box.Joint("Reach", default);
        reach.Layer = Layers.Slots;
        reach.Add(new SphereCollider { Centre = new(0, 0.6f, 0), Radius = 0.8f });
        crate.FuseModel = box.Add<FuseEffectModel>();
        crate.FuseModel.Bake();
        Assets.Add(new BuildingCollection { Name = All, Own = [crate] });
    }

    /// <summary>
    /// The ribbon is 0.14 thick against 0.1 for the boards, so it stands out by 0.02 on both faces.
    /// The lid gets a second strip, which crosses the first.
    /// </summary>
    private static ModelMaker Side(bool isLid)
    {
        var side = new ModelMaker(300) { Variation = 0.06f };
        side.With(Boards).Box(default, new(1.16f, 0.1f, 1.16f)).With(Ribbon).Box(default, new(0.24f, 0.14f, 1.2f));
        return isLid ? side.Box(default, new(1.2f, 0.14f, 0.24f)) : side;
    }

    private static ModelMaker Bow()
    {
        var bow = new ModelMaker(301) { Variation = 0.05f };
        // Runs for -1 and 1 only, which mirrors the loop of the bow in place and roll.
        for (var side = -1; side <= 1; side += 2)
        {
            bow.At(new(side * 0.24f, 0.14f, 0), roll: side * -28);
            bow.With(Ribbon * 1.1f).Box(default, new(0.42f, 0.24f, 0.26f), 0.06f, 0.8f);
        }
        // At(default) undoes the placement of the last loop, so that the knot sits in the middle.
        return bow.At(default).With(Ribbon * 0.85f).Ball(new(0, 0.1f, 0), new(0.15f));
    }
}
