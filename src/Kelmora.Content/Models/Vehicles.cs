using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>
/// Models of the vehicles. Bodies look along z and stand on the ground; wheels are separate models, around their
/// middle.
/// </summary>
public static class Vehicles
{
    public const float WheelRadius = 0.52f;

    /// <summary>The positions of the wheels of each vehicle.</summary>
    public static readonly Vector2[] BuggyWheels = [new(-1, 1.4f), new(1, 1.4f), new(-1, -1.3f), new(1, -1.3f)];

    public static readonly Vector2[] TruckWheels = [new(-1.15f, 1.9f), new(1.15f, 1.9f), new(-1.15f, -1.8f), new(1.15f, -1.8f)];

    /// <summary>A bathtub with a blue stripe, brass taps and a flag.</summary>
    public static Mesh Buggy()
    {
        var maker = new ModelMaker(31);
        maker.With(Paint.Iron).Box(new(0, 0.52f, 0), new(1.1f, 0.16f, 3.2f));
        maker.Box(new(0, 0.52f, 1.4f), new(1.9f, 0.12f, 0.14f)).Box(new(0, 0.52f, -1.3f), new(1.9f, 0.12f, 0.14f));
        // The tub: walls around a hollow, drawn in towards both ends.
        for (var side = -1; side <= 1; side += 2)
        {
            maker.With(Paint.White).Box(new(side * 0.78f, 1.0f, 0), new(0.16f, 0.8f, 2.4f), 0.05f);
            maker.With(Palette.Squad).Box(new(side * 0.865f, 1.05f, 0), new(0.03f, 0.2f, 2.4f));
            maker.At(new(side * 0.5f, 1.0f, 1.5f), side * -48).With(Paint.White).Box(default, new(0.16f, 0.8f, 0.95f), 0.05f);
            maker.At(new(side * 0.5f, 1.0f, -1.5f), side * 48).Box(default, new(0.16f, 0.8f, 0.95f), 0.05f);
            maker.At(default);
        }
        maker.With(Paint.White).Box(new(0, 1.0f, 1.8f), new(0.5f, 0.8f, 0.16f)).Box(new(0, 1.0f, -1.8f), new(0.5f, 0.8f, 0.16f));
        maker.With(Paint.Tin).Box(new(0, 0.68f, 0), new(1.5f, 0.08f, 3.3f));
        maker.With(Paint.Brass).Column(new(-0.2f, 1.4f, 1.75f), 6, 0.07f, 0.07f, 0.3f).Column(new(0.2f, 1.4f, 1.75f), 6, 0.07f, 0.07f, 0.3f);
        maker.Box(new(0, 1.6f, 1.62f), new(0.14f, 0.12f, 0.5f));
        maker.With(Paint.Rubber).Box(new(0, 1.25f, -2.0f), new(1.0f, 0.5f, 0.4f)).Column(new(-0.35f, 1.4f, -2.05f), 6, 0.1f, 0.13f, 0.6f);
        maker.With(Paint.Iron).Column(new(0.4f, 1.4f, -2.0f), 5, 0.035f, 0.025f, 1.5f);
        maker.With(Palette.Squad).Box(new(0.4f, 2.7f, -2.32f), new(0.04f, 0.36f, 0.6f));
        maker.With(Palette.Held, glows: true).Ball(new(-0.42f, 1.25f, 1.75f), new(0.15f)).Ball(new(0.42f, 1.25f, 1.75f), new(0.15f));
        return maker.Build("Buggy");
    }

    /// <summary>A truck with a great bulb on its wooden bed. A broken one is rusty, and carries nothing.</summary>
    public static Mesh Truck(bool isBroken)
    {
        var maker = new ModelMaker(32);
        var (cab, rails) = isBroken ? (Palette.Rust, Paint.Planks * 0.7f) : (Paint.Teal, Palette.Squad);
        maker.With(Paint.Iron).Box(new(0, 0.6f, 0), new(1.3f, 0.22f, 5.6f));
        maker.With(cab).Box(new(0, 1.2f, 2.1f), new(2.1f, 1.0f, 1.7f), 0.08f);
        maker.With(Paint.White).Box(new(0, 2.05f, 1.85f), new(1.9f, 0.75f, 1.15f), 0.08f, 0.9f);
        maker.With(Paint.Navy).Box(new(0, 2.05f, 2.42f), new(1.6f, 0.45f, 0.06f));
        maker.With(Paint.Planks).Box(new(0, 0.95f, -1.1f), new(2.1f, 0.18f, 3.9f));
        for (var side = -1; side <= 1; side += 2)
            maker.With(rails).Box(new(side * 1.05f, 1.3f, -1.1f), new(0.12f, 0.6f, 3.9f));
        maker.Box(new(0, 1.3f, -3.0f), new(2.1f, 0.6f, 0.12f));
        if (!isBroken)
        {
            maker.With(Palette.Held, glows: true).Box(new(-0.7f, 1.15f, 2.97f), new(0.34f, 0.26f, 0.06f))
                .Box(new(0.7f, 1.15f, 2.97f), new(0.34f, 0.26f, 0.06f));
            maker.With(Paint.Brass).Column(new(0, 1.04f, -2.1f), 8, 0.34f, 0.34f, 0.5f);
            maker.With(Paint.Lens, glows: true).Ball(new(0, 2.1f, -2.1f), new(0.72f));
        }
        return maker.Build("Truck");
    }

    /// <param name="hub">The colour of the hub. One wheel of each vehicle has another one.</param>
    public static Mesh Wheel(Color hub, float width = 0.36f)
    {
        var maker = new ModelMaker(33).At(new(-width / 2, 0, 0), roll: -90);
        maker.With(Paint.Rubber).Column(default, 10, WheelRadius, WheelRadius, width);
        maker.With(hub).Column(new(0, -0.03f, 0), 6, WheelRadius * 0.45f, WheelRadius * 0.45f, width + 0.06f);
        return maker.Build("Wheel");
    }
}
