using Kelmora.Engine.Graphics;
using Kelmora.Engine.Particles;
using Kelmora.Rendering;

namespace Kelmora.Content.Models;

/// <summary>
/// Particles as templates, to be played through the world's effects. Few flat shapes that appear at full size and shrink
/// or thin out.
/// </summary>
public static class Bursts
{
    private static readonly Color Pillow = Color.Hex(0xEDE7DA);
    private static readonly Color PollenYellow = Color.Hex(0xF2D65C);
    private static readonly Color Bloom = Color.Hex(0x9468C9);
    private static readonly Color SteamColor = Color.Hex(0xF3F6F4);
    private static readonly Color Smoke = Color.Hex(0x8C8A84);

    private static readonly Curve Shrinks = Curve.Line(0, 1, 1, 0.25f);

    /// <summary>How smoke grows: from nothing, so that the flash before it is seen.</summary>
    private static readonly Curve Billows = new(new(0, 0, 4), new(1, 1.5f));

    /// <summary>The colours of a flame, from where it feeds to its tips.</summary>
    private static readonly Color[] Burns = [Color.Hex(0xFFD873), Color.Hex(0xFFB347), Color.Hex(0xF0752F), Palette.Danger];

    private static readonly Color[] Thins = [Color.White, Color.White, Color.White.WithAlpha(0)];
    private static readonly Mesh Ball = FlatForms.Ball();
    private static readonly Mesh Flash = FlatForms.Star(Palette.Held, Paint.Lens);

    /// <summary>A turret's muzzle.</summary>
    public static ParticleSystem Muzzle { get; } = MakeFlash("Muzzle", 0.95f, 0.06f);

    /// <summary>The same for what is held in hands.</summary>
    public static ParticleSystem SmallMuzzle { get; } = MakeFlash("Small muzzle", 0.55f, 0.06f);

    /// <summary>A turret comes apart to become another one.</summary>
    public static ParticleSystem PartsLeave { get; } = MakeFlash("Parts leave", 3, 0.08f, height: 2);

    /// <summary>A new one stands in its place.</summary>
    public static ParticleSystem PartsMeet { get; } = Make("Parts meet", system =>
    {
        (system.LifeTime, system.StartSize, system.StartColor) = (0.3f, 3, Palette.Held);
        (system.Form, system.Facing, system.ColorOverLife) = (FlatForms.Ring(0.06f), ParticleFacing.Ground, Thins);
        system.Bursts.Add(new(1));
    });

    /// <summary>A case that flies out beside the weapon and bounces away.</summary>
    public static ParticleSystem Shell { get; } = Make("Shell", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Gravity, system.Cone) = (0.55f, (2.2f, 3), 11, 14);
        (system.StartSize, system.StartColor, system.Facing, system.IsGlowing) = (0.1f, Paint.Gold, ParticleFacing.Free, false);
        (system.Direction, system.Spin) = (new(1, 1.3f, -0.3f), (400, 900));
        system.Bursts.Add(new(1));
    });

    /// <summary>Feathers out of a sleeper that is hit.</summary>
    public static ParticleSystem Feathers { get; } = Make("Feathers", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Drag, system.Gravity) = ((0.45f, 0.7f), (3.4f, 4.6f), 6.5f, 5);
        (system.StartSize, system.StartColor, system.StartTurn) = ((0.15f, 0.2f), Pillow, (0, 90));
        (system.Shape, system.IsOutward, system.SizeOverLife) = (EmissionShape.Ball(0.15f), true, Shrinks);
        system.Bursts.Add(new(6));
    });

    /// <summary>What flies up when a sleeper sits down.</summary>
    public static ParticleSystem Seeds { get; } = MakeSeeds("Seeds", 10, 0.5f, 2.3f);

    /// <summary>The same for a boss.</summary>
    public static ParticleSystem ManySeeds { get; } = MakeSeeds("Many seeds", 60, 1.8f, 6);

    /// <summary>A puff where a shot meets the ground.</summary>
    public static ParticleSystem Dust { get; } = Make("Dust", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Drag, system.Cone) = ((0.3f, 0.5f), (1, 2), 4, 50);
        (system.StartSize, system.StartColor, system.IsGlowing) = ((0.14f, 0.26f), Color.Hex(0xB3A184), false);
        (system.Form, system.SizeOverLife) = (Ball, Shrinks);
        system.Bursts.Add(new(4));
    });

    /// <summary>Something heavy is put down, and dust comes out from under it on all sides.</summary>
    public static ParticleSystem DustRing { get; } = Make("Dust ring", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Drag) = ((0.5f, 0.8f), (4, 6), 5);
        (system.StartSize, system.StartColor, system.IsGlowing) = ((0.5f, 0.9f), Color.Hex(0xE4D9C2), false);
        (system.Form, system.SizeOverLife, system.IsOutward) = (Ball, Shrinks, true);
        system.Shape = EmissionShape.Ball(1.2f) with { Scale = new(1, 0, 1) };
        system.Bursts.Add(new(16));
    });

    /// <summary>A little of the ground under a boot.</summary>
    public static ParticleSystem Step { get; } = Make("Step", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Drag, system.Cone) = ((0.25f, 0.4f), (0.3f, 0.7f), 4, 70);
        (system.StartSize, system.StartColor, system.IsGlowing) = ((0.06f, 0.11f), Color.Hex(0xB3A184).WithAlpha(0.7f), false);
        (system.Form, system.SizeOverLife) = (Ball, Shrinks);
        system.Bursts.Add(new(2));
    });

    /// <summary>The same in shallow water.</summary>
    public static ParticleSystem Splash { get; } = Make("Splash", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Gravity, system.Cone) = ((0.3f, 0.5f), (1, 2), 9, 35);
        (system.StartSize, system.StartColor, system.IsGlowing) = ((0.05f, 0.1f), Color.Hex(0xD9ECEF), false);
        (system.Form, system.SizeOverLife) = (Ball, Shrinks);
        system.Bursts.Add(new(6));
    });

    /// <summary>Foam that a ship leaves at one side. It goes outwards, to her left, and the less of it there is the slower she is.</summary>
    public static ParticleSystem Wake { get; } = Make("Wake", system =>
    {
        (system.LifeTime, system.StartSpeed, system.RateOverDistance) = ((11, 16), (0.25f, 0.4f), 4);
        (system.StartSize, system.StartColor, system.Form, system.IsGlowing) = ((1.6f, 2.6f), Color.Hex(0xDCE6E1).WithAlpha(0.5f), FlatForms.Puff(), false);
        (system.Direction, system.Facing, system.Shape) = (-Vector3.UnitX, ParticleFacing.Ground, EmissionShape.Ball(0.5f) with { Scale = new(1, 0, 1) });
        (system.SizeOverLife, system.ColorOverLife, system.IsLooping, system.PlayOnEnable) = (Curve.Line(0, 0.6f, 1, 1.8f), Thins, true, true);
    });

    /// <summary>A tree that burns.</summary>
    public static ParticleSystem TreeFire { get; } = Make("Tree fire", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Cone, system.RateOverTime) = ((0.5f, 1), (1.5f, 3), 20, 26);
        (system.StartSize, system.Form, system.SizeOverLife, system.ColorOverLife) = ((0.8f, 1.5f), Ball, Shrinks, Burns);
        (system.Shape, system.IsLooping, system.PlayOnEnable) = (EmissionShape.Ball(1), true, true);
        Light(system, 9);
    });

    /// <summary>Somebody is at home.</summary>
    public static ParticleSystem ChimneySmoke { get; } = Make("Chimney smoke", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Cone, system.RateOverTime) = ((3, 4.5f), (0.6f, 1), 12, 2.5f);
        (system.StartSize, system.StartColor, system.Form, system.IsGlowing) = ((0.5f, 0.8f), Smoke.WithAlpha(0.8f), Ball, false);
        (system.SizeOverLife, system.ColorOverLife, system.IsLooping, system.PlayOnEnable) = (Curve.Line(0, 0.5f, 1, 2), Thins, true, true);
    });

    /// <summary>Lies over a place and hardly moves.</summary>
    public static ParticleSystem Mist { get; } = Make("Mist", system =>
    {
        (system.LifeTime, system.RateOverTime, system.Drift) = ((16, 24), 1.5f, new(0.35f, 0, 0.12f));
        (system.StartSize, system.StartColor, system.Form, system.IsGlowing) = ((18, 30), Color.White.WithAlpha(0.34f), FlatForms.Puff(), false);
        system.Facing = ParticleFacing.Ground;
        system.Shape = new(EmissionShapeKind.Sphere, 22, 0, 1, new(0, 3, 0), new(1, 0.06f, 0.8f));
        system.ColorOverLife = [Color.White.WithAlpha(0), Color.White, Color.White, Color.White.WithAlpha(0)];
        (system.IsLooping, system.PlayOnEnable, system.MostParticles) = (true, true, 32);
    });

    public static ParticleSystem Explosion { get; } = MakeBlast("Explosion", 1, EmissionShape.Ball(0.5f), new(0, 0.8f, 0));

    /// <summary>As wide as the stones that lay there, a step behind their fuse.</summary>
    public static ParticleSystem RockFall { get; } = MakeBlast("Rock fall", 2, EmissionShape.Box(new(6, 1, 1)), new(0, 1.2f, 1.6f));

    /// <summary>A sprayer's stream: it is told where to emit.</summary>
    public static ParticleSystem Steam { get; } = Make("Steam", system =>
    {
        (system.LifeTime, system.Drift, system.RateOverDistance) = ((0.4f, 0.7f), new(0, 0.8f, 0), (1.6f, 2.4f));
        (system.StartSize, system.StartSpeed) = ((0.5f, 0.8f), (1, 2.5f));
        (system.StartColor, system.Form) = (SteamColor.WithAlpha(0.55f), Ball);
        (system.SizeOverLife, system.ColorOverLife) = (Curve.Line(0, 0.35f, 1, 1.4f), Thins);
        system.MostParticles = 400;
    });

    /// <summary>Rings of sound that widen on their way.</summary>
    public static ParticleSystem Rings { get; } = Make("Rings", system =>
    {
        (system.LifeTime, system.StartSpeed, system.RateOverDistance) = (0.35f, 14, (0.45f, 0.55f));
        (system.StartSize, system.StartColor, system.Form) = (1.9f, Palette.Held.WithAlpha(0.9f), FlatForms.Ring(0.07f));
        (system.SizeOverLife, system.ColorOverLife) = (Curve.Line(0, 0.3f, 1, 1), Thins);
        system.MostParticles = 300;
    });

    /// <summary>Stays where a beam lands.</summary>
    public static ParticleSystem BeamEnd { get; } = Make("Beam end", system =>
    {
        (system.LifeTime, system.StartSize, system.StartTurn, system.Form) = (0.08f, (0.9f, 1.4f), (0, 72), Flash);
        (system.IsLooping, system.RateOverTime) = (true, 25);
    });

    /// <summary>Stays at both ends of a bolt.</summary>
    public static ParticleSystem Sparks { get; } = Make("Sparks", system =>
    {
        (system.LifeTime, system.StartSize, system.StartSpeed, system.Cone) = ((0.1f, 0.2f), (0.12f, 0.3f), (1, 4), 90);
        (system.StartColor, system.Form, system.IsLooping, system.RateOverTime) = (Paint.Ice, Ball, true, 45);
        (system.Shape, system.SizeOverLife) = (EmissionShape.Ball(0.2f), Shrinks);
    });

    /// <summary>Lies along a new bolt.</summary>
    public static ParticleSystem SparkStrip { get; } = Make("Spark strip", system =>
        (system.LifeTime, system.StartSize, system.StartColor, system.Form, system.SizeOverLife) = ((0.12f, 0.3f), (0.1f, 0.22f), Paint.Ice, Ball, Shrinks));

    /// <summary>A bloomer bursts.</summary>
    public static ParticleSystem Spores { get; } = Make("Spores", cloud =>
    {
        // It lies on the ground, as far as it hurts.
        (cloud.LifeTime, cloud.StartSize, cloud.StartColor) = (1.5f, 5, PollenYellow.WithAlpha(0.8f));
        (cloud.Form, cloud.Facing, cloud.SizeOverLife, cloud.ColorOverLife) = (FlatForms.Puff(), ParticleFacing.Ground, Curve.Line(0, 0.45f, 0.5f, 1), Thins);
        cloud.Shape = cloud.Shape with { Position = new(0, 0.3f, 0) };
        cloud.Bursts.Add(new(1));
        Below(cloud, 19, "Squares", squares =>
        {
            (squares.LifeTime, squares.StartSpeed, squares.Drag, squares.Gravity) = ((1.6f, 2.6f), (3, 7), 2.5f, 0.9f);
            (squares.StartSize, squares.StartColor, squares.OtherColor) = ((0.16f, 0.24f), PollenYellow, Bloom);
            (squares.Shape, squares.IsOutward, squares.ColorOverLife) = (EmissionShape.Ball(0.4f), true, Thins);
        });
    });

    /// <summary>Burns on the ground for a while.</summary>
    public static ParticleSystem Fire { get; } = Make("Fire", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Cone, system.RateOverTime) = ((0.5f, 1), (1.8f, 3.4f), 8, 80);
        (system.StartSize, system.Form, system.SizeOverLife, system.ColorOverLife, system.IsLooping) = ((0.7f, 1.3f), Ball, Curve.Line(0, 1, 1, 0),
            Burns, true);
        system.Shape = new(EmissionShapeKind.Sphere, 1, 0, 1, new(0, 0.4f, 0), new(2.6f, 0.1f, 2.6f));
        Light(system, 12);
    });

    /// <summary>Boards of something small that was hit.</summary>
    public static ParticleSystem BoxBreaks { get; } = Make("Box breaks", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Gravity, system.Cone) = ((0.5f, 0.8f), (2.5f, 5), 14, 60);
        (system.StartSize, system.StartColor, system.OtherColor) = ((0.14f, 0.3f), Color.Hex(0x8A7354), Paint.Gold);
        (system.Facing, system.Spin, system.IsGlowing, system.SizeOverLife) = (ParticleFacing.Free, (200, 700), false, Shrinks);
        system.Bursts.Add(new(9));
    });

    /// <summary>Says that something is worth a look.</summary>
    public static ParticleSystem Glint { get; } = Make("Glint", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Cone, system.RateOverTime) = ((0.8f, 1.3f), (0.4f, 0.8f), 15, 1.6f);
        (system.StartSize, system.StartColor, system.StartTurn, system.Form) = ((0.25f, 0.45f), Paint.Lens, (0, 72), Flash);
        system.Shape = new(EmissionShapeKind.Sphere, 0.5f, 0, 1, new(0, 1, 0), Vector3.One);
        (system.SizeOverLife, system.IsLooping, system.PlayOnEnable) = (Shrinks, true, true);
    });

    /// <summary>A beacon burns brighter while it is attacked.</summary>
    public static ParticleSystem Embers { get; } = Make("Embers", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Cone, system.RateOverTime) = ((1, 1.8f), (1.5f, 3), 25, 14);
        (system.StartSize, system.StartColor, system.OtherColor, system.Form) = ((0.2f, 0.4f), Paint.Lens, Palette.Held, Ball);
        system.Shape = EmissionShape.Ball(0.6f) with { Position = new(0, 1, 0) };
        (system.Drift, system.SizeOverLife, system.IsLooping, system.PlayOnEnable) = (new(0.4f, 0, 0.1f), Shrinks, true, true);
    });

    /// <summary>A bloom plant draws breath.</summary>
    public static ParticleSystem Pollen { get; } = Make("Pollen", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Cone, system.RateOverTime) = ((0.4f, 0.8f), (0.6f, 1.4f), 40, 30);
        (system.StartSize, system.StartColor, system.OtherColor) = ((0.1f, 0.2f), PollenYellow, Bloom);
        (system.Shape, system.SizeOverLife, system.IsLooping, system.PlayOnEnable) = (EmissionShape.Ball(0.9f), Shrinks, true, true);
    });

    /// <summary>What it breathes out.</summary>
    public static ParticleSystem SporeSpray { get; } = Make("Spore spray", system =>
    {
        (system.LifeTime, system.StartSpeed, system.Drag, system.Gravity) = ((0.9f, 1.5f), (4, 7.5f), 2, 0.8f);
        (system.StartSize, system.StartColor, system.OtherColor, system.RateOverTime) = ((0.16f, 0.28f), PollenYellow, Bloom, 90);
        (system.Shape, system.IsOutward, system.ColorOverLife) = (EmissionShape.Ball(0.5f), true, Thins);
        (system.IsLooping, system.PlayOnEnable, system.MostParticles) = (true, true, 250);
    });

    private static ParticleSystem MakeFlash(string name, float size, float seconds, float height = 0) => Make(name, system =>
    {
        system.Shape = system.Shape with { Position = new(0, height, 0) };
        (system.LifeTime, system.StartSize, system.StartTurn, system.Form) = (seconds, size, (0, 72), Flash);
        system.Bursts.Add(new(1));
    });

    /// <param name="size">A barrel has 1.</param>
    private static ParticleSystem MakeBlast(string name, int size, EmissionShape shape, Vector3 middle) => Make(name, system =>
    {
        (system.LifeTime, system.StartSize, system.StartTurn, system.Form) = (0.1f * size, 3.2f * size, (0, 72), Flash);
        system.Shape = system.Shape with { Position = middle };
        system.Bursts.Add(new(1));
        Below(system, 12 * size, "Boards", boards =>
        {
            (boards.LifeTime, boards.StartSpeed, boards.Gravity, boards.Cone) = ((0.7f, 1), (5, 9), 15, 65);
            (boards.StartSize, boards.StartColor, boards.OtherColor) = ((0.16f * size, 0.34f * size), Palette.Rock, Color.Hex(0x66503A));
            (boards.Facing, boards.Spin, boards.IsGlowing, boards.SizeOverLife, boards.Shape) = (ParticleFacing.Free, (200, 700), false, Shrinks, shape);
        });
        Below(system, 7 * size, "Smoke", smoke =>
        {
            (smoke.LifeTime, smoke.StartSpeed, smoke.Drag, smoke.Cone) = ((0.9f * size, 1.6f * size), (1.5f, 3.5f), 2.5f, 85);
            (smoke.StartSize, smoke.StartColor, smoke.Form, smoke.IsGlowing) = ((0.9f * size, 1.5f * size), Smoke.WithAlpha(0.75f), Ball, false);
            (smoke.SizeOverLife, smoke.ColorOverLife, smoke.Shape) = (Billows, Thins, shape);
        });
    });

    private static ParticleSystem MakeSeeds(string name, int count, float width, float seconds) => Make(name, system =>
    {
        (system.LifeTime, system.StartSpeed, system.Cone) = ((seconds * 0.75f, seconds), (0.9f, 1.6f), 28);
        (system.StartSize, system.StartTurn, system.Spin) = ((0.42f, 0.55f), (-25, 25), (-30, 30));
        (system.Form, system.Drift, system.ColorOverLife) = (FlatForms.Seed(), new(0.4f, 0, 0.1f), Thins);
        (system.Shape, system.MostParticles) = (EmissionShape.Ball(width), 300);
        system.Bursts.Add(new(0.2f, count, count));
    });

    private static ParticleSystem Make(string name, Action<ParticleSystem> describe)
    {
        var system = (ParticleSystem)new SceneObject(name).Add(new ParticleSystem { IsGlowing = true });
        describe(system);
        return system;
    }

    /// <summary>It lights what is around it.</summary>
    private static void Light(ParticleSystem fire, float reach) => fire.SceneObject.Joint("Light", new(0, 2, 0)).Add(new Lamp { Reach = reach, Fire = fire });

    /// <summary>Emits some of another kind wherever one of the system's own begins.</summary>
    private static void Below(ParticleSystem system, int count, string name, Action<ParticleSystem> describe)
    {
        var other = (ParticleSystem)new SceneObject(name, system.SceneObject).Add(new ParticleSystem { IsGlowing = true });
        describe(other);
        system.SubEmitters.Add(new SubEmitter { System = other, AtEnd = false, Count = count });
    }
}
