using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Content.Kinds;

/// <summary>
/// The shots of all weapons and turrets. Each call makes a new template, for one row of a weapon or a turret. Sounds
/// are named as in Sounds.txt.
/// </summary>
public static class Shots
{
    private static readonly Material BoltMaterial = new("Bolt");
    private static readonly Material BeamMaterial = new("Beam");
    private static readonly Mesh BoltMesh = MakeBolt();

    /// <summary>Peas out of a horn: slow, green, one by one.</summary>
    public static ShootEffect Peas() => Bullets("Peas", "Popgun", 22, BulletKind.Pea);

    public static ShootEffect Staples(string sound = "Stapler") => Bullets("Staples", sound, 26, BulletKind.Nail);

    public static ShootEffect Nails(string sound = "Nailer") => Bullets("Nails", sound, 30, BulletKind.Nail);

    /// <summary>Shots of a hand weapon, with a small flash, a case that flies out and a little shake.</summary>
    public static ShootEffect Rifle() => Held(Bullets("Rifle", "rifle", 45, BulletKind.Tracer, Bursts.SmallMuzzle), 0.012f);

    public static ShootEffect LongBarrel() => Held(Bullets("Long barrel", "long barrel", 110, BulletKind.Tracer, Bursts.Muzzle), 0.04f);

    public static ShootEffect Steam(string sound = "Sprinkler", float reach = 9) => Stream("Steam", sound, Bursts.Steam, reach, 20, 0.14f);

    /// <summary>Rings of sound that widen as they go.</summary>
    public static ShootEffect SoundRings(float reach) => Stream("Rings", "Foghorn", Bursts.Rings, reach, 24, 0.02f);

    /// <param name="width">The width of the beam's bright core.</param>
    /// <param name="seconds">How long the beam lasts.</param>
    public static ShootEffect Beam(string hum, float width = 0.11f, float seconds = 0.6f, bool isCold = false, float reach = 29)
    {
        // The single hits are silent, because ten in a second would rattle. Each target that the beam reaches is heard
        // once.
        var effect = Make<SE_Ray>(hum, hit: null);
        effect.RayVisuals = MakeBeam(width, isCold);
        effect.EndPointParticles = Bursts.BeamEnd;
        effect.HitEffect = Assets.Find<ImpactEffect>(Impacts.Beam);
        effect.SustainSound = SoundTable.Find(hum);
        effect.Duration = seconds;
        effect.RayDelay = 0.05f;
        effect.OverwriteDirection = true;
        effect.ShakeIntensity = 0.012f;
        effect.Reach = reach;
        effect.ScuffDecal = effect.ScuffDecal with { Sprite = Marks.Scorch };
        effect.PlayOnShoot.Add(Bursts.SmallMuzzle);
        return effect;
    }

    public static ShootEffect Lightning(string sound = "Arc lamp")
    {
        var effect = Make<SE_ChainLightning>("Lightning", SoundTable.Find(sound));
        effect.QuadMesh = BoltMesh;
        effect.LightningMaterial = BoltMaterial;
        effect.ElectricParticles = Bursts.Sparks;
        effect.ElectricStripParticles = Bursts.SparkStrip;
        return effect;
    }

    /// <summary>A stone that is thrown, with dust where it lands.</summary>
    public static ShootEffect Stones()
    {
        var effect =
            Thrown("Stones", "Slingshot", new ModelMaker(3).With(Color.Hex(0xB9BAB4)).Ball(default, new(0.22f), roughness: 0.15f).Build("Stone"), 6.2f);
        effect.ExplosionParticles = Bursts.Dust;
        effect.DamageRange = 2;
        effect.Sound_End = SoundTable.Find("ground hit");
        return effect;
    }

    /// <summary>Fireworks that fly by themselves.</summary>
    public static ShootEffect Rockets()
    {
        var maker = new ModelMaker(4).At(default, pitch: 90);
        maker.With(Paint.Red).Column(new(0, -0.3f, 0), 6, 0.09f, 0.09f, 0.6f).With(Paint.Gold).Column(new(0, 0.3f, 0), 6, 0.13f, 0, 0.22f);
        var effect = Thrown("Rockets", "rocket", maker.Build("Firework"), 6.5f);
        effect.ExplosionParticles = Bursts.Explosion;
        effect.DamageRange = 2.5f;
        effect.Sound_End = SoundTable.Find("bang");
        return effect;
    }

    private enum BulletKind { Tracer, Nail, Pea }

    /// <param name="hit">The sound of everything that the shot hits.</param>
    private static T Make<T>(string name, AudioClipBundle? hit) where T : ShootEffect, new()
    {
        var effect = new SceneObject(name).Add<T>();
        effect.Sound_End = hit;
        effect.Sound_HitStructure = hit;
        effect.Sound_Melee = SoundTable.Find("swipe");
        return effect;
    }

    /// <summary>Makes a shot whose hits sound like the material of what they strike.</summary>
    private static T Make<T>(string name) where T : ShootEffect, new()
    {
        var effect = Make<T>(name, SoundTable.Find("metal hit"));
        effect.Sound_HitZombie = SoundTable.Find("soft hit");
        effect.Sound_HitStructure = SoundTable.Find("wood hit");
        return effect;
    }

    private static SE_Bullets Bullets(string name, string sound, float speed, BulletKind kind, ParticleSystem? muzzle = null)
    {
        var effect = Make<SE_Bullets>(name);
        effect.Sound_Begin = SoundTable.Find(sound);
        effect.BulletSpeed = speed;
        effect.OverwriteDirection = true;
        effect.BulletSprite = kind switch { BulletKind.Pea => Trails.Pea, BulletKind.Nail => Trails.Nail, _ => Trails.Bullet };
        effect.ScuffDecal = effect.ScuffDecal with { Sprite = Marks.Scuff, Particles = Bursts.Dust };
        effect.PlayOnShoot.Add(muzzle ?? Bursts.Muzzle);
        return effect;
    }

    private static SE_Bullets Held(SE_Bullets effect, float shake)
    {
        effect.PlayOnShoot.Add(Bursts.Shell);
        effect.CameraShake = CameraShake.ShakeConfiguration.Default with { Duration = 0.12f, Intensity = shake };
        return effect;
    }

    private static SE_Particles Stream(string name, string sound, ParticleSystem particles, float reach, float speed, float spread)
    {
        var effect = Make<SE_Particles>(name);
        effect.Sound_Begin = SoundTable.Find(sound);
        effect.ParticleSystem = particles;
        effect.OverwriteDirection = true;
        effect.MaxDistance = reach;
        effect.BulletSpeed = speed;
        effect.Spread = spread;
        return effect;
    }

    private static SE_Projectile Thrown(string name, string sound, Mesh mesh, float speed)
    {
        var effect = Make<SE_Projectile>(name);
        effect.Sound_Begin = SoundTable.Find(sound);
        effect.LaunchSpeed = speed;
        var renderer = (effect.VisualsTemplate = new SceneObject(name)).Add<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.Materials = Surfaces.Of(mesh);
        return effect;
    }

    /// <summary>Makes the mesh of a beam, 1 long: a bright core in a dim coat.</summary>
    private static SceneObject MakeBeam(float width, bool isCold)
    {
        var (core, coat) = isCold ? (Color.White, Paint.Ice) : (Paint.Lens, Palette.Held);
        var maker = new ModelMaker { Variation = 0 };
        maker.With(coat.WithAlpha(0.35f)).Box(new(0, 0, 0.5f), new(width * 2.8f, width * 2.8f, 1));
        maker.With(core).Box(new(0, 0, 0.5f), new(width, width, 1));
        var beam = new SceneObject("Beam");
        var renderer = beam.Add<MeshRenderer>();
        renderer.Mesh = maker.Build("Beam");
        renderer.Material = BeamMaterial;
        renderer.CastShadows = false;
        return beam;
    }

    /// <summary>Makes the mesh of a bolt, a white core in ice: two strips that the material makes crooked.</summary>
    private static Mesh MakeBolt()
    {
        const int columns = 7;
        var (positions, colors, texCoords, indices) = (new List<Vector3>(), new List<Color32>(), new List<Vector2>(), new List<int>());
        foreach (var (width, color) in ((float, Color)[])[(0.34f, Paint.Ice.WithAlpha(0.6f)), (0.14f, Color.White)])
            for (var column = 0; column < columns; column++)
            {
                var along = column / (columns - 1f);
                if (column > 0)
                {
                    var corner = positions.Count;
                    indices.AddRange([corner - 2, corner - 1, corner + 1, corner - 2, corner + 1, corner]);
                }
                positions.AddRange([new(along - 0.5f, -width / 2, 0), new(along - 0.5f, width / 2, 0)]);
                colors.AddRange([color, color]);
                texCoords.AddRange([new(along, 0), new(along, 1)]);
            }
        var mesh = new Mesh("Bolt");
        mesh.SetPositions(positions.ToArray());
        mesh.SetColors(colors.ToArray());
        mesh.SetTexCoords(0, texCoords.ToArray());
        mesh.SetIndices(0, indices.ToArray());
        // The material moves the points of the bolt, but only within its width.
        mesh.Bounds = new(default, new(0.5f, 1, 0.1f));
        return mesh;
    }
}
