namespace Kelmora.Content.Models;

/// <summary>
/// The feet of turrets. They show which kind of base takes the turret. A blue ring marks those of the player.
/// </summary>
internal static class TurretFeet
{
    /// <summary>A paint tin.</summary>
    public static void Yard(SceneObject turret)
    {
        var foot = Start(100);
        foot.With(Paint.Tin).Column(default, 10, 0.78f, 0.78f, 0.56f).With(Paint.Iron).Column(new(0, 0.56f, 0), 10, 0.82f, 0.82f, 0.06f);
        Finish(foot, 0.84f, 0.62f, 0.14f);
        foot.With(Paint.Iron).Column(new(0, 0.6f, 0), 6, 0.26f, 0.2f, 0.6f);
        turret.Part("Foot", foot);
    }

    /// <summary>Three wooden legs.</summary>
    public static void Hill(SceneObject turret)
    {
        var foot = Start(101);
        for (var leg = 0; leg < 3; leg++)
        {
            foot.At(Turn.Euler(0, leg * 120, 0).Rotate(new(0, 0, 1.1f)), yaw: leg * 120, pitch: -42);
            foot.With(Paint.Wood * (1 - leg * 0.06f)).Column(default, 5, 0.15f, 0.12f, 1.35f);
        }
        foot.At(default);
        foot.With(Paint.Iron).Column(new(0, 0.86f, 0), 8, 0.42f, 0.36f, 0.5f);
        Finish(foot, 0.66f, 0.8f, 0.14f);
        turret.Part("Foot", foot);
    }

    /// <summary>An iron pot on a slab.</summary>
    public static void High(SceneObject turret)
    {
        var foot = Start(102);
        foot.With(Palette.Rock * 0.9f).Column(default, 7, 1.3f, 1.22f, 0.24f);
        foot.With(Paint.Iron).Column(new(0, 0.24f, 0), 8, 0.68f, 0.8f, 0.6f);
        Finish(foot, 0.86f, 0.84f, 0.14f);
        foot.With(Paint.Iron * 0.8f).Column(new(0, 0.9f, 0), 6, 0.3f, 0.24f, 0.4f);
        turret.Part("Foot", foot);
    }

    /// <summary>A white drum.</summary>
    public static void Sea(SceneObject turret)
    {
        var foot = Start(103);
        foot.With(Paint.White).Column(default, 10, 1.35f, 1.2f, 0.5f);
        Finish(foot, 1.26f, 0.5f, 0.16f);
        foot.With(Paint.Tin).Column(new(0, 0.6f, 0), 8, 0.5f, 0.36f, 0.6f);
        turret.Part("Foot", foot);
    }

    /// <summary>The square foot of a hostile turret.</summary>
    public static void Hostile(SceneObject turret)
    {
        var foot = Start(104);
        foot.With(Palette.Rust).Box(new(0, 0.3f, 0), new(2.5f, 0.6f, 2.5f), 0, 0.8f);
        foot.With(TurretHeads.Soot).Column(new(0, 0.6f, 0), 4, 0.5f, 0.4f, 0.6f);
        turret.Part("Foot", foot);
    }

    private static ModelMaker Start(int seed) => new(seed) { Variation = 0.04f };

    /// <summary>Adds a foot with the blue ring, which shines a little by day and by night.</summary>
    private static void Finish(ModelMaker foot, float radius, float height, float thickness) =>
        foot.With(Palette.Squad).Column(new(0, height, 0), 10, radius, radius, thickness);
}
