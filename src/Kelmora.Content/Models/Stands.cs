/*
 * Builds the stands as parts below an owner object that the caller supplies. Kiosk and SwapShop
 * share Build and differ just in the colour of the umbrella's stripes, while FerryOffice has a
 * shape of its own. What stands still goes into one mesh; the umbrella and the flag get joints, so
 * that they can move apart from it. Part builds its mesh at once, so a maker must have its shapes
 * before it is passed on.
 */
namespace Kelmora.Content.Models;

/// <summary>Models of the stands where things are sold outside the bases.</summary>
internal static class Stands
{
    /// <summary>A counter with a bell, under a striped umbrella. It looks along +z.</summary>
    public static void Kiosk(SceneObject owner) => Build(owner, Paint.Teal, Paint.White);

    public static void SwapShop(SceneObject owner) => Build(owner, Paint.Yellow, Paint.White);

    private static void Build(SceneObject owner, Color stripe, Color between)
    {
        var counter = new ModelMaker(330) { Variation = 0.05f };
        counter.With(Paint.Teal).Box(new(0, 0.5f, 0.35f), new(2.6f, 1, 0.7f));
        counter.With(Paint.Cream).Box(new(0, 1.05f, 0.38f), new(2.9f, 0.1f, 0.95f));
        // The pole ends at 1.6 + 1.6 = 3.2, just where the umbrella's underside peaks: 2.6 for the
        // joint and 0.6 within it.
        counter.With(Paint.DarkWood).Box(new(0, 1.6f, -0.9f), new(0.14f, 3.2f, 0.14f));
        counter.With(Paint.Red).Column(new(-1, 1.1f, 0.4f), 5, 0.11f, 0.11f, 0.5f);
        counter.With(Paint.Tin).Column(new(-0.55f, 1.1f, 0.4f), 5, 0.13f, 0.1f, 0.42f);
        counter.With(Paint.Brass).Ball(new(1, 1.2f, 0.5f), new(0.16f, 0.13f, 0.16f));
        owner.Part("Counter", counter);

        var stripes = new ModelMaker(331) { Variation = 0.03f };
        for (var i = 0; i < 8; i++)
        {
            // Rim(8) falls on Rim(0) again, so the last slice closes the circle.
            var (a, b) = (Rim(i), Rim(i + 1));
            stripes.With(i % 2 == 0 ? stripe : between);
            // The second triangle runs the other way round and peaks 0.15 lower, which gives the
            // umbrella an underside that faces down.
            stripes.Triangle(a, b, new(0, 0.75f, 0)).Triangle(a, new(0, 0.6f, 0), b);
            // The edge hangs down a little.
            var (c, d) = (a - Vector3.UnitY * 0.22f, b - Vector3.UnitY * 0.22f);
            stripes.Triangle(b, a, c).Triangle(b, c, d);
        }
        owner.Joint("Umbrella", new(0, 2.6f, -0.9f)).Part("Stripes", stripes);

        static Vector3 Rim(int i)
        {
            // The half step puts a flat edge, not a corner, at the front: slice 7 runs from 337.5
            // to 382.5 degrees, so its edge lies across +z.
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 8);
            return new(sin * 1.75f, 0, cos * 1.75f);
        }
    }

    /// <summary>A blue booth with a lifebuoy, a flag and a closed shutter. It looks along +z.</summary>
    public static void FerryOffice(SceneObject owner)
    {
        var booth = new ModelMaker(340) { Variation = 0.05f };
        booth.With(Paint.Navy).Box(new(0, 1.1f, 0), new(2.2f, 2.2f, 1.7f));
        booth.With(Paint.White).Box(new(0, 2.3f, 0), new(2.6f, 0.2f, 2.1f)).Box(new(0, 1.02f, 0.95f), new(1.7f, 0.1f, 0.5f));
        booth.With(Paint.Lens, glows: true).Box(new(0, 1.5f, 0.84f), new(1.4f, 0.75f, 0.06f));
        booth.With(Paint.DarkWood).Box(new(-1.3f, 1.7f, -0.6f), new(0.1f, 3.4f, 0.1f));
        for (var i = 0; i < 8; i++)
        {
            // The lifebuoy stands in the y-z plane against the right wall: the blocks reach from x
            // 1.1, the wall's face, to 1.22.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            booth.With(i % 2 == 0 ? Paint.Red : Paint.White).Box(new(1.16f, 1.35f + 0.32f * sin, 0.1f + 0.32f * cos), new(0.12f, 0.22f, 0.22f));
        }
        owner.Part("Booth", booth);
        // The joint is on the flagpole's axis and the cloth begins 0.05 beside it, at the pole's
        // face, so a turn about y swings the flag around the pole.
        owner.Joint("Flag", new(-1.3f, 3.1f, -0.6f)).Part("Cloth", new ModelMaker(341).With(Paint.Yellow).Box(new(0.5f, 0, 0), new(0.9f, 0.5f, 0.04f)));
    }
}
