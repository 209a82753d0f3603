/*
 * Builds a complete scene in one call: land and sea, a base on the hill, things along the road,
 * plants, and at last sun, camera and sound. Parts of the base are children of its platform, so
 * their places are relative to it. Everything outside the base goes through Ground, which looks up
 * the height of the land. Both ways end in Make, which puts mesh, place and the shared pair of
 * materials together. The land has to exist first, because the later steps ask it for heights and
 * for the course of the road.
 */
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Sound;

namespace Kelmora.Content.Places;

/// <summary>A held base above an overgrown coast, with its turret on watch.</summary>
public static class ShoreBase
{
    public static void Build(Scene scene)
    {
        var land = new Land();
        var glowing = new Material("Lit");
        glowing.SetFloat("_Glow", 1);
        Material[] surface = [new("Lit"), glowing];
        // The fixed seed gives the same scene on every run. Zombies and plants draw from this one
        // sequence, so an extra draw anywhere moves everything that is placed after it.
        var random = new Random(11);

        Show(scene, "Land", land.Build(), surface);
        Show(scene, "Sea", land.BuildSea(), surface);

        var floor = Show(scene, "Base", Machines.Platform(9), surface, new Vector3(Land.Hill.X, Land.HillHeight + 0.1f, Land.Hill.Y));
        Show(floor, "Bunker", Machines.Bunker(), surface, new Vector3(-2.8f, 0.28f, 2.6f), 24);
        foreach (var (place, yaw) in ((Vector3, float)[])[(new(4.2f, 0.28f, -3.4f), 40), (new(-4.6f, 0.28f, -3.6f), 200)])
        {
            // The head is a child of the foot, so Sentry turns the head alone while the foot
            // stands still.
            var foot = Show(floor, "Turret", Machines.TurretFoot(), surface, place);
            Show(foot, "Head", Machines.TurretHead(), surface, new Vector3(0, 1.5f, 0), yaw).Add<Sentry>();
        }
        var soldier = Figures.Soldier(Palette.Squad);
        Show(floor, "Hero", soldier, surface, new Vector3(0.8f, 0.28f, -3.9f), 170, 1.25f);
        Show(floor, "Soldier", soldier, surface, new Vector3(2, 0.28f, -2.4f), 150);
        Show(floor, "Soldier", soldier, surface, new Vector3(-1.2f, 0.28f, -3.1f), 200);

        Ground("Wreck", Machines.Wreck(31, Palette.Squad), 13, land.RoadAt(13) + 0.5f, 68);
        Ground("Wreck", Machines.Wreck(32, Palette.Danger), -15, land.RoadAt(-15) - 1.2f, 115);
        // The pylons stand at x = -38, -13, 12 and 37, each 6.5 beyond the road's z at that x.
        for (var i = 0; i < 4; i++)
            Ground("Pylon", Machines.Pylon(), -38 + i * 25, land.RoadAt(-38 + i * 25) + 6.5f, 90 + i * 3);

        Mesh[] zombies = [Figures.Zombie(40), Figures.Zombie(41), Figures.Zombie(43)];
        for (var i = 0; i < 16; i++)
        {
            // The horde fills x from 13 to 30 and reaches from 4 below the road's z to 5 above it.
            var x = 13 + random.NextSingle() * 17;
            var z = land.RoadAt(x) - 4 + random.NextSingle() * 9;
            Ground("Zombie", zombies[i % zombies.Length], x, z, 270 + random.NextSingle() * 50);
        }

        // The order matters: the test in the loop below takes the first four kinds for trees.
        Mesh[] plants = [Plants.Pine(1), Plants.Pine(2), Plants.Broadleaf(3), Plants.Broadleaf(4), Plants.Bush(5), Plants.Bush(6), Plants.Stone(7)];
        // These are 900 attempts, not 900 plants, since a place that fails the test is skipped and
        // not drawn again.
        for (var i = 0; i < 900; i++)
        {
            var (x, z) = (random.NextSingle() * 150 - 75, random.NextSingle() * 120 - 48);
            var kind = random.Next(plants.Length);
            // The product of two waves makes patches of wood with gaps between them. Beyond z = 24
            // everything counts as wood.
            var isWood = MathF.Sin(x * 0.08f + 1) * MathF.Sin(z * 0.09f + 2) > -0.1f || z > 24;
            // Keeps plants off low ground, the road and the base. Outside the woods only trees are
            // refused, so bushes and stones also grow in the open.
            if (land.HeightAt(x, z) < 1.1f || land.FromRoad(x, z) < 4 || Vector2.Distance(new(x, z), Land.Hill) < 13 || (kind < 4 && !isWood))
                continue;
            Ground(plants[kind].Name, plants[kind], x, z, random.NextSingle() * 360, 0.75f + random.NextSingle() * 0.5f);
        }

        var sun = scene.Add("Sun");
        sun.Transform.Rotation = Turn.Euler(38, 60, 0);
        sun.Add<Light>();

        var view = scene.Add("View");
        view.Add(new Camera { FieldOfView = 32, Near = 1, Far = 400, ShadowDistance = 130, IsMain = true });
        view.Add<AudioListener>();
        view.Add<Visitor>();

        var mixer = new AudioMixer();
        var music = mixer.AddGroup("Music");
        var sound = mixer.AddGroup("Sound");
        view.Add(new AudioSource { Clip = Ambience.BaseMusic(), Output = music, Loop = true, PlayOnEnable = true });
        view.Add(new AudioSource { Clip = Ambience.Wind(), Output = sound, Loop = true, PlayOnEnable = true });

        // Sinks things by 0.05, so that they don't seem to float on uneven ground.
        void Ground(string name, Mesh mesh, float x, float z, float yaw, float scale = 1) =>
            Show(scene, name, mesh, surface, new Vector3(x, land.HeightAt(x, z) - 0.05f, z), yaw, scale);
    }

    private static SceneObject Show(Scene scene, string name, Mesh mesh, Material[] surface, Vector3 place = default, float yaw = 0, float scale = 1) =>
        scene.Add(Make(name, mesh, surface, place, yaw, scale));

    private static SceneObject Show(SceneObject parent, string name, Mesh mesh, Material[] surface, Vector3 place, float yaw = 0, float scale = 1)
    {
        var thing = Make(name, mesh, surface, place, yaw, scale);
        thing.Transform.SetParent(parent.Transform);
        return thing;
    }

    private static SceneObject Make(string name, Mesh mesh, Material[] surface, Vector3 place, float yaw, float scale)
    {
        var thing = new SceneObject(name);
        thing.Transform.LocalPosition = place;
        thing.Transform.LocalRotation = Turn.Euler(0, yaw, 0);
        thing.Transform.LocalScale = new Vector3(scale);
        thing.Add(new MeshFilter { Mesh = mesh });
        thing.Add(new MeshRenderer { Materials = surface });
        return thing;
    }
}
