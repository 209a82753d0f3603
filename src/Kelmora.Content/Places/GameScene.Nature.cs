/*
 * Builds scenery by formula: a grove, a bank of mist and a conveyor. PlantGrove returns its object
 * to BuildLamps, which ties it to the count of lit bases, while BuildMoods calls LayMist and
 * BuildConveyor for things that stand from the start. The three read heights from the land, which
 * must be there first.
 */
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Rendering;

namespace Kelmora.Content.Places;

// A grove between Shore and Lighthouse, and a conveyor that runs by itself.
internal static partial class GameScene
{
    private const int Trees = 7;

    /// <summary>Plants the grove, which stands once three bases are lit.</summary>
    private static SceneObject PlantGrove(SceneObject bay, World world)
    {
        var middle = new Vector2(222, 206);
        var grove = new SceneObject("Grove", bay);
        // The grove stays at height 0, so that a tree's local height is the same as the land's
        // height.
        grove.Transform.LocalPosition = new(middle.X, 0, middle.Y);
        for (var i = 0; i < Trees; i++)
        {
            // A step of 2.4 radians, about 137.5 degrees, keeps the trees from lining up in rows.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // The square root spreads them evenly over the area: tree 0 is 0.5 from the middle,
            // tree 1 is 2.1 and tree 4 is 3.7.
            var place = middle + new Vector2(sin, cos) * (1.6f * MathF.Sqrt(i) + 0.5f);
            // Trees 0, 3 and 6 are pines, and the other four are broadleaves.
            var tree = i % 3 == 0 ? Plants.Pine(40 + i) : Plants.Broadleaf(40 + i);
            var height = world.GetLandAt(place).Y;
            // Sinks the trunk by 0.1, so that no gap shows on a slope.
            var thing = grove.Joint(tree.Name, (place - middle).AppendY(height - 0.1f), i * 70);
            thing.Add(new MeshFilter { Mesh = tree });
            thing.Add(new MeshRenderer { Materials = Surfaces.Lit });
        }
        return grove;
    }

    private static void LayMist(World world, Vector2 place)
    {
        var mist = Template.Instantiate(Bursts.Mist, world.SceneObject);
        mist.Transform.Position = world.GetLandAt(place);
    }

    /// <summary>Builds a conveyor that always carries stones from the mine, under a light that turns.</summary>
    private static void BuildConveyor(World world)
    {
        // The frame, the gaps between stones and the belt's width all follow from this. The
        // conveyor's origin is at one end, so the middle is at length / 2.
        const float length = 9;
        var place = world.GetLandAt(new(178, 104));
        var belt = new SceneObject("Conveyor", world.SceneObject);
        belt.Transform.Position = place;
        belt.Transform.Rotation = Turn.Euler(0, 25, 0);
        var frame = new ModelMaker(320);
        frame.With(Palette.BaseMetal).Box(new(length / 2, 0.8f, 0), new(length + 0.6f, 0.16f, 1.3f), 0.04f);
        frame.With(Paint.Gold).Box(new(length / 2, 0.92f, 0.66f), new(length + 0.6f, 0.2f, 0.08f))
            .Box(new(length / 2, 0.92f, -0.66f), new(length + 0.6f, 0.2f, 0.08f));
        // Legs stand at 0, 3, 6 and 9. They are centred on the ground, so half of each goes below
        // it and covers uneven land.
        for (var leg = 0; leg < 4; leg++)
            frame.With(Palette.Rust).Box(new(leg * length / 3, 0, 0), new(0.14f, 1.6f, 1.1f));
        belt.Part("Frame", frame);

        // The stones have their own parent, so that ConveyorBelt is kept apart from the frame and
        // the post.
        var load = belt.Joint("Load", default);
        // Stones lie at 0, 1.8, 3.6, 5.4 and 7.2. The gap from the last one to the end is 1.8 as
        // well, so the row stays even from end to end.
        for (var i = 0; i < 5; i++)
            load.Part("Stone", new ModelMaker(330 + i) { Variation = 0.08f }.With(Palette.Rock).Ball(default, new(0.42f, 0.34f, 0.4f), 0, 0.2f),
                new(i * length / 5, 1.2f, 0), i * 50);
        load.Add(new ConveyorBelt { Width = length });

        var post = belt.Part("Post", new ModelMaker(340).With(Palette.BaseMetal).Column(default, 6, 0.09f, 0.07f, 2.6f), new(-0.8f, 0, 0.9f));
        var spinner = post.Part("Light", new ModelMaker(341).With(Palette.Danger, glows: true).Box(default, new(0.34f, 0.3f, 0.18f), 0.04f), new(0, 2.72f, 0));
        post.Add(new Alarm { Spinner = spinner.Transform });
    }
}
