using Kelmora.Content.Kinds;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Content.Models;

/// <summary>
/// The helpers of the hero, which work by themselves, as templates: a flying colander, and fireworks on his back.
/// </summary>
public static class Helpers
{
    private const int Fans = 4;
    private const int Tubes = 2;

    public static PassiveUpgrade Drone()
    {
        var drone = new SceneObject("Drone");
        var body = new ModelMaker(61) { Variation = 0.04f };
        body.With(Palette.Panel).Column(new(0, -0.12f, 0), 10, 0.19f, 0.31f, 0.22f);
        body.With(Palette.Held, glows: true).Ball(new(0, -0.17f, 0), new(0.1f));
        body.With(Palette.BaseMetal).Box(new(0, -0.06f, 0.32f), new(0.07f, 0.07f, 0.34f));
        for (var i = 0; i < Fans; i++)
            body.At(default, 45 + i * 90).With(Palette.BaseMetal).Box(new(0, 0.1f, 0.36f), new(0.05f, 0.04f, 0.4f));
        Show(drone, body.Build("Drone"));

        var fan = new ModelMaker(62) { Variation = 0.04f };
        fan.With(Paint.Cream).Box(default, new(0.46f, 0.02f, 0.09f)).With(Paint.Red).Box(default, new(0.09f, 0.022f, 0.46f));
        var blades = fan.Build("Paper fan");
        for (var i = 0; i < Fans; i++)
        {
            var at = new SceneObject("Fan", drone);
            at.Transform.LocalPosition = Turn.About(Vector3.UnitY, 45 + i * 90).Rotate(new(0, 0.15f, 0.54f));
            at.Add(new SpinOnAxis { Axis = SpinOnAxis.Axes.Y, Speed = i % 2 == 0 ? 900 : -900 });
            Show(at, blades);
        }
        var muzzle = new SceneObject("Muzzle", drone);
        muzzle.Transform.LocalPosition = new(0, -0.06f, 0.5f);
        drone.Add(new SoundOnTheMove { Sound = SoundTable.Find("hero's drone") });
        return (PassiveUpgrade)drone.Add(new PU_DefenseDrone { ShootEffect = Shots.Staples("drone shot"), ShootPivot = muzzle.Transform });
    }

    public static PassiveUpgrade RocketRucksack()
    {
        var rucksack = new SceneObject("Rocket rucksack");
        var tubes = new Transform[Tubes];
        for (var i = 0; i < Tubes; i++)
        {
            var x = i * 0.3f - 0.15f;
            tubes[i] = new SceneObject("Tube", rucksack).Transform;
            tubes[i].LocalPosition = new(x, 2.1f, -0.42f);
            tubes[i].LocalRotation = Turn.Euler(-50, 0, 0);
        }
        return (PassiveUpgrade)rucksack.Add(new PU_RocketBackpack
        {
            VisualItem = Wardrobe.Find("Rocket rucksack 2"), ShootEffect = Shots.Rockets(),
            ShootPivots = tubes
        });
    }

    private static void Show(SceneObject owner, Mesh mesh)
    {
        var renderer = owner.Add<MeshRenderer>();
        renderer.Mesh = mesh;
        renderer.Materials = Surfaces.OfFigure(mesh);
    }
}
