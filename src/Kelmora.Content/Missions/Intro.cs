using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Content.Missions;

/// <summary>The first thing that is seen: a rowing boat, and a dark coast ahead.</summary>
internal static class Intro
{
    private const float Seconds = 10;
    private const float WaterLine = -1.6f;

    private static readonly Vector3 Start = new(150, WaterLine, 276), Landing = new(139.5f, WaterLine, 249);

    public static CinematicBase Build(World world)
    {
        var scene = new SceneObject("Intro", world.SceneObject) { Active = false };
        var boat = scene.Joint("Boat", Start);
        var hull = boat.Add<MeshRenderer>();
        hull.Mesh = Ruins.Rowboat();
        hull.Materials = Surfaces.Of(hull.Mesh);
        Seat(boat, People.Hero(isArmed: false), -0.7f);
        Seat(boat, People.Scout(isArmed: false), 0.8f);
        var eye = new SceneObject("Eye", scene);
        var camera = (Camera)eye.Add(new Camera { FieldOfView = 40, Enabled = false, Far = 400, CullingMask = Layers.SeenOnLand });

        var heading = Turn.Look((Landing - Start) with { Y = 0 });
        var clip = new AnimationClip("Landing", Seconds)
            .Move("Boat", at => Vector3.Lerp(Start, Landing, at) + Vector3.UnitY * (0.25f + MathF.Sin(at * Seconds * 1.7f) * 0.06f))
            .Move("Eye", at => Vector3.Lerp(Start + new Vector3(9, 5.5f, 13), Landing + new Vector3(6, 7.5f, 15), at));
        boat.Transform.LocalRotation = heading;
        eye.Transform.Rotation = Turn.Euler(17, 203, 0);
        var director = scene.Add<Timeline>();
        director.Add(scene.Transform, clip);
        return (CinematicBase)scene.Add(new CinematicBase { Camera = camera, Director = director, Transition = CinematicBase.Transitions.None });
    }

    private static void Seat(SceneObject boat, SceneObject person, float place)
    {
        person.Transform.SetParent(boat.Transform);
        person.Transform.LocalPosition = new(0, -0.15f, place);
    }
}
