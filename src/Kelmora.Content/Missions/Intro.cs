/*
 * Builds the boat scene as a tree of joints and hands its parts to an IntroCinematic, which the
 * landing mission gets under the name Intro. Boat carries the Eye and Rocking; Rocking carries the
 * hull, the scout, the deck and the oars, so these tilt together. The scene starts inactive and
 * its camera disabled, so it stays out of sight until it is switched on.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Content.Missions;

/// <summary>The first scene: a rowing boat in the evening, and a dark coast ahead.</summary>
internal static class Intro
{
    private const float WaterLine = -2;

    // The jetty is 40 units ahead. The boat comes as far as that while the story waits for it.
    private static readonly Vector3 Start = new(141, WaterLine, 292);

    public static CinematicBase Build(World world)
    {
        var scene = new SceneObject("Intro", world.SceneObject) { Active = false };
        scene.Transform.LocalPosition = Start;
        // The half turn points the boat towards falling Z: 40 units ahead of Start, at Z 292, is Z
        // 252.
        scene.Transform.LocalRotation = Turn.Euler(0, 180, 0);
        var boat = scene.Joint("Boat", default);
        var rocking = boat.Joint("Rocking", new(0, -0.1f, 0));
        var hull = rocking.Add<MeshRenderer>();
        hull.Mesh = Ruins.Rowboat();
        hull.Materials = Surfaces.Of(hull.Mesh);
        var scout = People.Scout(isArmed: false).Transform;
        scout.SetParent(rocking.Transform);
        scout.LocalPosition = new(0, -0.15f, 1);
        // The Eye hangs on the Boat and not on Rocking, so the camera travels along but does not
        // sway with the hull.
        var eye = boat.Joint("Eye", new(4.5f, 4, -9), pitch: 12, yaw: -20);
        return (CinematicBase)scene.Add(new IntroCinematic
        {
            Transition = CinematicBase.Transitions.None,
            Camera = (Camera)eye.Add(new Camera { FieldOfView = 40, Enabled = false, Far = 400, CullingMask = Layers.SeenOnLand }),
            Boat = boat.Transform,
            BoatRotator = rocking.Transform,
            BoatSpeed = 4,
            PlayerPivot = rocking.Joint("Deck", new(0, -0.15f, -0.7f)).Transform,
            LeftOar = AddOar(rocking, -1),
            RightOar = AddOar(rocking, 1),
            BoatSounds = SoundTable.Find("oars"),
        });
    }

    /// <summary>
    /// The side is -1 for left and 1 for right; it mirrors the joint to X -0.7 or 0.7 and picks the
    /// mesh. The joint is returned as the pivot of the stroke.
    /// </summary>
    private static Transform AddOar(SceneObject boat, int side)
    {
        var oar = boat.Joint("Oar", new(side * 0.7f, 0.68f, -0.1f));
        var wood = oar.Add<MeshRenderer>();
        wood.Mesh = Ruins.Oar(side);
        wood.Materials = Surfaces.Of(wood.Mesh);
        return oar.Transform;
    }
}
