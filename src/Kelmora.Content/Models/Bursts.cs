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

    /// <summary>The flash at a turret's muzzle.</summary>
    public static ParticleSystem Muzzle { get; } = MakeFlash("Muzzle", 0.95f, 0.06f);

    /// <summary>The flash at the muzzle of a hand weapon.</summary>
    public static ParticleSystem SmallMuzzle { get; } = MakeFlash("Small muzzle", 0.55f, 0.06f);

    /// <summary>Played when a turret comes apart to be fused.</summary>
    public static ParticleSystem PartsLeave { get; } = MakeFlash("Parts leave", 3, 0.08f, height: 2);

    /// <summary>Played when a fused turret appears.</summary>
    public static ParticleSystem PartsMeet { get; } = Make("Parts meet", system =>
    {
        system.LifeTime = 0.3f;
        system.StartSize = 3;
        system.StartColor = Palette.Held;
        system.Form = FlatForms.Ring(0.06f);
        system.Facing = ParticleFacing.Ground;
        system.ColorOverLife = Thins;
        system.Bursts.Add(new(1));
    });

    /// <summary>A case that flies out beside the weapon and bounces away.</summary>
    public static ParticleSystem Shell { get; } = Make("Shell", system =>
    {
        system.LifeTime = 0.55f;
        system.StartSpeed = (2.2f, 3);
        system.Gravity = 11;
        system.Cone = 14;
        system.StartSize = 0.1f;
        system.StartColor = Paint.Gold;
        system.Facing = ParticleFacing.Free;
        system.IsGlowing = false;
        system.Direction = new(1, 1.3f, -0.3f);
        system.Spin = (400, 900);
        system.Bursts.Add(new(1));
    });

    /// <summary>Feathers out of a sleeper that is hit.</summary>
    public static ParticleSystem Feathers { get; } = Make("Feathers", system =>
    {
        system.LifeTime = (0.45f, 0.7f);
        system.StartSpeed = (3.4f, 4.6f);
        system.Drag = 6.5f;
        system.Gravity = 5;
        system.StartSize = (0.15f, 0.2f);
        system.StartColor = Pillow;
        system.StartTurn = (0, 90);
        system.Shape = EmissionShape.Ball(0.15f);
        system.IsOutward = true;
        system.SizeOverLife = Shrinks;
        system.Bursts.Add(new(6));
    });

    /// <summary>Seeds that fly up when a sleeper sits down.</summary>
    public static ParticleSystem Seeds { get; } = MakeSeeds("Seeds", 10, 0.5f, 2.3f);

    /// <summary>Seeds that fly up when a boss sits down.</summary>
    public static ParticleSystem ManySeeds { get; } = MakeSeeds("Many seeds", 60, 1.8f, 6);

    /// <summary>A puff where a shot meets the ground.</summary>
    public static ParticleSystem Dust { get; } = Make("Dust", system =>
    {
        system.LifeTime = (0.3f, 0.5f);
        system.StartSpeed = (1, 2);
        system.Drag = 4;
        system.Cone = 50;
        system.StartSize = (0.14f, 0.26f);
        system.StartColor = Color.Hex(0xB3A184);
        system.IsGlowing = false;
        system.Form = Ball;
        system.SizeOverLife = Shrinks;
        system.Bursts.Add(new(4));
    });

    /// <summary>Dust that comes out on all sides from under something heavy that is put down.</summary>
    public static ParticleSystem DustRing { get; } = Make("Dust ring", system =>
    {
        system.LifeTime = (0.5f, 0.8f);
        system.StartSpeed = (4, 6);
        system.Drag = 5;
        system.StartSize = (0.5f, 0.9f);
        system.StartColor = Color.Hex(0xE4D9C2);
        system.IsGlowing = false;
        system.Form = Ball;
        system.SizeOverLife = Shrinks;
        system.IsOutward = true;
        system.Shape = EmissionShape.Ball(1.2f) with { Scale = new(1, 0, 1) };
        system.Bursts.Add(new(16));
    });

    /// <summary>A little of the ground under a boot.</summary>
    public static ParticleSystem Step { get; } = Make("Step", system =>
    {
        system.LifeTime = (0.25f, 0.4f);
        system.StartSpeed = (0.3f, 0.7f);
        system.Drag = 4;
        system.Cone = 70;
        system.StartSize = (0.06f, 0.11f);
        system.StartColor = Color.Hex(0xB3A184).WithAlpha(0.7f);
        system.IsGlowing = false;
        system.Form = Ball;
        system.SizeOverLife = Shrinks;
        system.Bursts.Add(new(2));
    });

    /// <summary>A little shallow water under a boot.</summary>
    public static ParticleSystem Splash { get; } = Make("Splash", system =>
    {
        system.LifeTime = (0.3f, 0.5f);
        system.StartSpeed = (1, 2);
        system.Gravity = 9;
        system.Cone = 35;
        system.StartSize = (0.05f, 0.1f);
        system.StartColor = Color.Hex(0xD9ECEF);
        system.IsGlowing = false;
        system.Form = Ball;
        system.SizeOverLife = Shrinks;
        system.Bursts.Add(new(6));
    });

    /// <summary>
    /// Foam that a ship leaves at one side. It moves outwards, to the ship's left, and there is less of it when she is
    /// slow.
    /// </summary>
    public static ParticleSystem Wake { get; } = Make("Wake", system =>
    {
        system.LifeTime = (11, 16);
        system.StartSpeed = (0.25f, 0.4f);
        system.RateOverDistance = 4;
        system.StartSize = (1.6f, 2.6f);
        system.StartColor = Color.Hex(0xDCE6E1).WithAlpha(0.5f);
        system.Form = FlatForms.Puff();
        system.IsGlowing = false;
        system.Direction = -Vector3.UnitX;
        system.Facing = ParticleFacing.Ground;
        system.Shape = EmissionShape.Ball(0.5f) with { Scale = new(1, 0, 1) };
        system.SizeOverLife = Curve.Line(0, 0.6f, 1, 1.8f);
        system.ColorOverLife = Thins;
        system.IsLooping = true;
        system.PlayOnEnable = true;
    });

    /// <summary>Sparks that run along the fuse of the rock fall.</summary>
    public static ParticleSystem Fuse { get; } = Make("Burning fuse", system =>
    {
        system.LifeTime = (0.8f, 1);
        system.StartSpeed = (Finds.FuseEnd - Finds.FuseStart).Length();
        system.Direction = (Finds.FuseEnd - Finds.FuseStart).Unit();
        system.Cone = 5;
        system.RateOverTime = 16;
        system.StartSize = (0.14f, 0.3f);
        system.Form = Ball;
        system.SizeOverLife = Shrinks;
        system.ColorOverLife = Burns;
        system.IsLooping = true;
        system.PlayOnEnable = true;
    });

    /// <summary>Smoke over the chimney of a house in which people live.</summary>
    public static ParticleSystem ChimneySmoke { get; } = Make("Chimney smoke", system =>
    {
        system.LifeTime = (3, 4.5f);
        system.StartSpeed = (0.6f, 1);
        system.Cone = 12;
        system.RateOverTime = 2.5f;
        system.StartSize = (0.5f, 0.8f);
        system.StartColor = Smoke.WithAlpha(0.8f);
        system.Form = Ball;
        system.IsGlowing = false;
        system.SizeOverLife = Curve.Line(0, 0.5f, 1, 2);
        system.ColorOverLife = Thins;
        system.IsLooping = true;
        system.PlayOnEnable = true;
    });

    /// <summary>Mist that lies over a place and hardly moves.</summary>
    public static ParticleSystem Mist { get; } = Make("Mist", system =>
    {
        system.LifeTime = (16, 24);
        system.RateOverTime = 1.5f;
        system.Drift = new(0.35f, 0, 0.12f);
        system.StartSize = (18, 30);
        system.StartColor = Color.White.WithAlpha(0.34f);
        system.Form = FlatForms.Puff();
        system.IsGlowing = false;
        system.Facing = ParticleFacing.Ground;
        system.Shape = new(EmissionShapeKind.Sphere, 22, 0, 1, new(0, 3, 0), new(1, 0.06f, 0.8f));
        system.ColorOverLife = [Color.White.WithAlpha(0), Color.White, Color.White, Color.White.WithAlpha(0)];
        system.IsLooping = true;
        system.PlayOnEnable = true;
        system.MostParticles = 32;
    });

    public static ParticleSystem Explosion { get; } = MakeBlast("Explosion", 1, EmissionShape.Ball(0.5f), new(0, 0.8f, 0));

    /// <summary>The blast of a rock fall, as wide as the stones and a step behind their fuse.</summary>
    public static ParticleSystem RockFall { get; } = MakeBlast("Rock fall", 2, EmissionShape.Box(new(6, 1, 1)), new(0, 1.2f, 1.6f));

    /// <summary>The stream of a sprayer, which is told where to emit.</summary>
    public static ParticleSystem Steam { get; } = Make("Steam", system =>
    {
        system.LifeTime = (0.4f, 0.7f);
        system.Drift = new(0, 0.8f, 0);
        system.RateOverDistance = (1.6f, 2.4f);
        system.StartSize = (0.5f, 0.8f);
        system.StartSpeed = (1, 2.5f);
        system.StartColor = SteamColor.WithAlpha(0.55f);
        system.Form = Ball;
        system.SizeOverLife = Curve.Line(0, 0.35f, 1, 1.4f);
        system.ColorOverLife = Thins;
        system.MostParticles = 400;
    });

    /// <summary>Rings of sound that widen on their way.</summary>
    public static ParticleSystem Rings { get; } = Make("Rings", system =>
    {
        system.LifeTime = 0.35f;
        system.StartSpeed = 14;
        system.RateOverDistance = (0.45f, 0.55f);
        system.StartSize = 1.9f;
        system.StartColor = Palette.Held.WithAlpha(0.9f);
        system.Form = FlatForms.Ring(0.07f);
        system.SizeOverLife = Curve.Line(0, 0.3f, 1, 1);
        system.ColorOverLife = Thins;
        system.MostParticles = 300;
    });

    /// <summary>A glow at the end of a beam.</summary>
    public static ParticleSystem BeamEnd { get; } = Make("Beam end", system =>
    {
        system.LifeTime = 0.08f;
        system.StartSize = (0.9f, 1.4f);
        system.StartTurn = (0, 72);
        system.Form = Flash;
        system.IsLooping = true;
        system.RateOverTime = 25;
    });

    /// <summary>Sparks at both ends of a bolt.</summary>
    public static ParticleSystem Sparks { get; } = Make("Sparks", system =>
    {
        system.LifeTime = (0.1f, 0.2f);
        system.StartSize = (0.12f, 0.3f);
        system.StartSpeed = (1, 4);
        system.Cone = 90;
        system.StartColor = Paint.Ice;
        system.Form = Ball;
        system.IsLooping = true;
        system.RateOverTime = 45;
        system.Shape = EmissionShape.Ball(0.2f);
        system.SizeOverLife = Shrinks;
    });

    /// <summary>Sparks along a new bolt.</summary>
    public static ParticleSystem SparkStrip { get; } = Make("Spark strip", system =>
        {
            system.LifeTime = (0.12f, 0.3f);
            system.StartSize = (0.1f, 0.22f);
            system.StartColor = Paint.Ice;
            system.Form = Ball;
            system.SizeOverLife = Shrinks;
        });

    /// <summary>The spores of a bloomer that bursts.</summary>
    public static ParticleSystem Spores { get; } = Make("Spores", cloud =>
    {
        // The cloud covers the ground as far as it hurts.
        cloud.LifeTime = 1.5f;
        cloud.StartSize = 5;
        cloud.StartColor = PollenYellow.WithAlpha(0.8f);
        cloud.Form = FlatForms.Puff();
        cloud.Facing = ParticleFacing.Ground;
        cloud.SizeOverLife = Curve.Line(0, 0.45f, 0.5f, 1);
        cloud.ColorOverLife = Thins;
        cloud.Shape = cloud.Shape with { Position = new(0, 0.3f, 0) };
        cloud.Bursts.Add(new(1));
        Below(cloud, 19, "Squares", squares =>
        {
            squares.LifeTime = (1.6f, 2.6f);
            squares.StartSpeed = (3, 7);
            squares.Drag = 2.5f;
            squares.Gravity = 0.9f;
            squares.StartSize = (0.16f, 0.24f);
            squares.StartColor = PollenYellow;
            squares.OtherColor = Bloom;
            squares.Shape = EmissionShape.Ball(0.4f);
            squares.IsOutward = true;
            squares.ColorOverLife = Thins;
        });
    });

    /// <summary>A fire that burns on the ground for a while.</summary>
    public static ParticleSystem Fire { get; } = Make("Fire", system =>
    {
        system.LifeTime = (0.5f, 1);
        system.StartSpeed = (1.8f, 3.4f);
        system.Cone = 8;
        system.RateOverTime = 80;
        system.StartSize = (0.7f, 1.3f);
        system.Form = Ball;
        system.SizeOverLife = Curve.Line(0, 1, 1, 0);
        system.ColorOverLife = Burns;
        system.IsLooping = true;
        system.Shape = new(EmissionShapeKind.Sphere, 1, 0, 1, new(0, 0.4f, 0), new(2.6f, 0.1f, 2.6f));
        Light(system, 12);
    });

    /// <summary>The boards of a small thing that was hit.</summary>
    public static ParticleSystem BoxBreaks { get; } = Make("Box breaks", system =>
    {
        system.LifeTime = (0.5f, 0.8f);
        system.StartSpeed = (2.5f, 5);
        system.Gravity = 14;
        system.Cone = 60;
        system.StartSize = (0.14f, 0.3f);
        system.StartColor = Color.Hex(0x8A7354);
        system.OtherColor = Paint.Gold;
        system.Facing = ParticleFacing.Free;
        system.Spin = (200, 700);
        system.IsGlowing = false;
        system.SizeOverLife = Shrinks;
        system.Bursts.Add(new(9));
    });

    /// <summary>A glint that shows that something is worth a look.</summary>
    public static ParticleSystem Glint { get; } = Make("Glint", system =>
    {
        system.LifeTime = (0.8f, 1.3f);
        system.StartSpeed = (0.4f, 0.8f);
        system.Cone = 15;
        system.RateOverTime = 1.6f;
        system.StartSize = (0.7f, 1.1f);
        system.StartColor = Paint.Lens;
        system.StartTurn = (0, 72);
        system.Form = Flash;
        system.Shape = new(EmissionShapeKind.Sphere, 0.5f, 0, 1, new(0, 1, 0), Vector3.One);
        system.SizeOverLife = Shrinks;
        system.IsLooping = true;
        system.PlayOnEnable = true;
    });

    /// <summary>Embers over a beacon, which burns brighter while it is attacked.</summary>
    public static ParticleSystem Embers { get; } = Make("Embers", system =>
    {
        system.LifeTime = (1, 1.8f);
        system.StartSpeed = (1.5f, 3);
        system.Cone = 25;
        system.RateOverTime = 14;
        system.StartSize = (0.2f, 0.4f);
        system.StartColor = Paint.Lens;
        system.OtherColor = Palette.Held;
        system.Form = Ball;
        system.Shape = EmissionShape.Ball(0.6f) with { Position = new(0, 1, 0) };
        system.Drift = new(0.4f, 0, 0.1f);
        system.SizeOverLife = Shrinks;
        system.IsLooping = true;
        system.PlayOnEnable = true;
    });

    /// <summary>The pollen around a bloom plant that is about to spray.</summary>
    public static ParticleSystem Pollen { get; } = Make("Pollen", system =>
    {
        system.LifeTime = (0.4f, 0.8f);
        system.StartSpeed = (0.6f, 1.4f);
        system.Cone = 40;
        system.RateOverTime = 30;
        system.StartSize = (0.1f, 0.2f);
        system.StartColor = PollenYellow;
        system.OtherColor = Bloom;
        system.Shape = EmissionShape.Ball(0.9f);
        system.SizeOverLife = Shrinks;
        system.IsLooping = true;
        system.PlayOnEnable = true;
    });

    /// <summary>The spray of a bloom plant.</summary>
    public static ParticleSystem SporeSpray { get; } = Make("Spore spray", system =>
    {
        system.LifeTime = (0.9f, 1.5f);
        system.StartSpeed = (4, 7.5f);
        system.Drag = 2;
        system.Gravity = 0.8f;
        system.StartSize = (0.16f, 0.28f);
        system.StartColor = PollenYellow;
        system.OtherColor = Bloom;
        system.RateOverTime = 90;
        system.Shape = EmissionShape.Ball(0.5f);
        system.IsOutward = true;
        system.ColorOverLife = Thins;
        system.IsLooping = true;
        system.PlayOnEnable = true;
        system.MostParticles = 250;
    });

    private static ParticleSystem MakeFlash(string name, float size, float seconds, float height = 0) => Make(name, system =>
    {
        system.Shape = system.Shape with { Position = new(0, height, 0) };
        system.LifeTime = seconds;
        system.StartSize = size;
        system.StartTurn = (0, 72);
        system.Form = Flash;
        system.Bursts.Add(new(1));
    });

    /// <param name="size">The size of the blast; that of a barrel is 1.</param>
    private static ParticleSystem MakeBlast(string name, int size, EmissionShape shape, Vector3 middle) => Make(name, system =>
    {
        system.LifeTime = 0.1f * size;
        system.StartSize = 3.2f * size;
        system.StartTurn = (0, 72);
        system.Form = Flash;
        system.Shape = system.Shape with { Position = middle };
        system.Bursts.Add(new(1));
        Below(system, 12 * size, "Boards", boards =>
        {
            boards.LifeTime = (0.7f, 1);
            boards.StartSpeed = (5, 9);
            boards.Gravity = 15;
            boards.Cone = 65;
            boards.StartSize = (0.16f * size, 0.34f * size);
            boards.StartColor = Palette.Rock;
            boards.OtherColor = Color.Hex(0x66503A);
            boards.Facing = ParticleFacing.Free;
            boards.Spin = (200, 700);
            boards.IsGlowing = false;
            boards.SizeOverLife = Shrinks;
            boards.Shape = shape;
        });
        Below(system, 7 * size, "Smoke", smoke =>
        {
            smoke.LifeTime = (0.9f * size, 1.6f * size);
            smoke.StartSpeed = (1.5f, 3.5f);
            smoke.Drag = 2.5f;
            smoke.Cone = 85;
            smoke.StartSize = (0.9f * size, 1.5f * size);
            smoke.StartColor = Smoke.WithAlpha(0.75f);
            smoke.Form = Ball;
            smoke.IsGlowing = false;
            smoke.SizeOverLife = Billows;
            smoke.ColorOverLife = Thins;
            smoke.Shape = shape;
        });
    });

    private static ParticleSystem MakeSeeds(string name, int count, float width, float seconds) => Make(name, system =>
    {
        system.LifeTime = (seconds * 0.75f, seconds);
        system.StartSpeed = (0.9f, 1.6f);
        system.Cone = 28;
        system.StartSize = (0.42f, 0.55f);
        system.StartTurn = (-25, 25);
        system.Spin = (-30, 30);
        system.Form = FlatForms.Seed();
        system.Drift = new(0.4f, 0, 0.1f);
        system.ColorOverLife = Thins;
        system.Shape = EmissionShape.Ball(width);
        system.MostParticles = 300;
        system.Bursts.Add(new(0.2f, count, count));
    });

    private static ParticleSystem Make(string name, Action<ParticleSystem> describe)
    {
        var system = (ParticleSystem)new SceneObject(name).Add(new ParticleSystem { IsGlowing = true });
        describe(system);
        return system;
    }

    /// <summary>Makes a fire light its surroundings.</summary>
    private static void Light(ParticleSystem fire, float reach) => fire.SceneObject.Joint("Light", new(0, 2, 0)).Add(new Lamp { Reach = reach, Fire = fire });

    /// <summary>Makes a system emit some particles of another kind wherever one of its own begins.</summary>
    private static void Below(ParticleSystem system, int count, string name, Action<ParticleSystem> describe)
    {
        var other = (ParticleSystem)new SceneObject(name, system.SceneObject).Add(new ParticleSystem { IsGlowing = true });
        describe(other);
        system.SubEmitters.Add(new SubEmitter { System = other, AtEnd = false, Count = count });
    }
}
