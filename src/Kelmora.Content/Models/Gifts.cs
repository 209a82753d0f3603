using Kelmora.Engine.Animation;
using Kelmora.Foundation;
using Kelmora.Hud;

namespace Kelmora.Content.Models;

/// <summary>Models of what comes out of the sky: a balloon with its radio, and chests under umbrellas.</summary>
internal static class Gifts
{
    /// <summary>A balloon with eight stripes in red and cream. Its radio hangs below.</summary>
    public static SceneObject Balloon(SceneObject owner)
    {
        var sway = owner.Joint("Balloon", default);
        var shape = new ModelMaker(70) { Variation = 0.05f };
        // The outline from the mouth to the crown.
        (float Height, float Radius)[] rings = [(0.9f, 0.22f), (1.7f, 0.78f), (2.5f, 0.85f), (3.2f, 0.5f), (3.45f, 0.05f)];
        for (var i = 0; i < 8; i++)
        {
            shape.With(i % 2 == 0 ? Paint.Red : Paint.Cream, glows: i % 2 != 0);
            for (var ring = 1; ring < rings.Length; ring++)
            {
                var (a, b) = (Around(i, rings[ring - 1]), Around(i + 1, rings[ring - 1]));
                var (c, d) = (Around(i, rings[ring]), Around(i + 1, rings[ring]));
                shape.Triangle(a, b, c).Triangle(b, d, c);
            }
        }
        for (var side = -1; side <= 1; side += 2)
            shape.With(Paint.DarkWood).Box(new(side * 0.3f, 0.55f, 0), new(0.05f, 0.8f, 0.05f));
        sway.Part("Envelope", shape);
        return sway;

        static Vector3 Around(int i, (float Height, float Radius) ring)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            return new(sin * ring.Radius, ring.Height, cos * ring.Radius);
        }
    }

    public static SceneObject Radio(SceneObject owner)
    {
        var shape = new ModelMaker(71) { Variation = 0.04f };
        shape.With(Paint.Wood).Box(new(0, 0, 0), new(1.05f, 0.7f, 0.5f), 0.06f);
        shape.With(Paint.Cream).Box(new(-0.2f, 0.02f, 0.26f), new(0.48f, 0.46f, 0.04f));
        shape.Lamp(new(0.3f, 0.14f, 0.26f), new(0.24f, 0.16f, 0.04f));
        shape.With(Paint.Brass).Box(new(0.3f, -0.14f, 0.27f), new(0.16f, 0.16f, 0.06f));
        shape.With(Paint.Iron).Box(new(0.42f, 0.62f, 0), new(0.04f, 0.6f, 0.04f));
        return owner.Part("Radio", shape);
    }

    /// <summary>A tin chest that hops until it is told to "Open".</summary>
    public static Animator RewardChest(SceneObject owner)
    {
        var chest = owner.Joint("Hull", default);
        chest.Add<ChestAnimatorHelper>();
        var body = new ModelMaker(74) { Variation = 0.04f };
        body.With(Paint.Tin).Box(new(0, 0.28f, 0), new(1.3f, 0.56f, 0.9f), 0.05f);
        // The bands begin a little higher, because two undersides in the same plane flicker.
        body.With(Palette.Squad).Box(new(0, 0.3f, 0), new(0.26f, 0.56f, 0.94f));
        body.With(Palette.Held, glows: true).Box(new(0, 0.56f, 0), new(1.12f, 0.02f, 0.72f));
        chest.Part("Body", body);
        var lid = new ModelMaker(75) { Variation = 0.04f };
        lid.With(Paint.Tin).Box(new(0, 0.13f, 0.45f), new(1.34f, 0.26f, 0.94f), 0.06f, 0.92f);
        lid.With(Palette.Squad).Box(new(0, 0.15f, 0.45f), new(0.26f, 0.26f, 0.96f));
        lid.Lamp(new(0, 0.04f, 0.94f), new(0.2f, 0.18f, 0.06f));
        chest.Joint("Lid", new(0, 0.56f, -0.45f)).Part("Lid boards", lid);

        var idle = new AnimationClip("Hop", 1.6f, loops: true)
            .Move("Hull", (0, default), (0.12f, new(0, 0.12f, 0)), (0.24f, default), (0.32f, new(0, 0.04f, 0)), (0.4f, default))
            .Turn("Lid", (0, default), (0.12f, new(-14, 0, 0)), (0.24f, default));
        var open = new AnimationClip("Open", 1.2f)
            .Scale("Hull", (0, Vector3.One), (0.3f, new(1.06f, 0.86f, 1.06f)), (0.9f, new(1.08f, 0.8f, 1.08f)), (1, new(0.94f, 1.12f, 0.94f)),
                (1.2f, Vector3.One))
            .Turn("Lid", (0, default), (0.9f, new(-6, 0, 0)), (1.04f, new(-125, 0, 0)), (1.2f, new(-110, 0, 0)));
        var controller = new AnimatorController("Chest").Add("Open", ParameterKind.Bool);
        var layer = controller.AddLayer("Chest");
        layer.Change(layer.State("Idle", idle), layer.State("Open", open), 0.1f).When("Open");
        chest.SetLayer(owner.Layer, forceChildren: true);
        return owner.Add(new Animator { Controller = controller });
    }

    /// <summary>A tin chest with a blue band.</summary>
    public static SceneObject Chest(SceneObject owner)
    {
        var shape = new ModelMaker(72) { Variation = 0.04f };
        shape.With(Paint.Tin).Box(new(0, 0.35f, 0), new(1.1f, 0.7f, 0.8f), 0.05f);
        shape.With(Palette.Squad).Box(new(0, 0.36f, 0), new(0.26f, 0.74f, 0.84f));
        shape.Lamp(new(0, 0.76f, 0), new(0.16f, 0.1f, 0.16f));
        return owner.Part("Chest", shape);
    }

    /// <summary>An umbrella in blue and white, wide enough for a chest.</summary>
    public static SceneObject Umbrella(SceneObject owner)
    {
        const float height = 2.1f;
        var umbrella = owner.Joint("Umbrella", default);
        var shape = new ModelMaker(75) { Variation = 0.03f };
        for (var i = 0; i < 8; i++)
        {
            var (a, b) = (Rim(i), Rim(i + 1));
            shape.With(i % 2 == 0 ? Palette.Squad : Paint.White).Triangle(a, b, new(0, height + 0.8f, 0)).Triangle(a, new(0, height + 0.68f, 0), b);
        }
        shape.With(Paint.DarkWood).Column(new(0, 0.7f, 0), 5, 0.04f, 0.04f, height);
        umbrella.Part("Canopy", shape);
        return umbrella;

        static Vector3 Rim(int i)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 8);
            return new(sin * 1.5f, height, cos * 1.5f);
        }
    }
}
