using Kelmora.Content.Kinds;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Sound;
using Kelmora.Foundation;
using Kelmora.Rendering;

namespace Kelmora.Content.Missions;

/// <summary>The last scene: the ferry comes in below the Lighthouse, in the first light.</summary>
internal static class Outro
{
    private const float WaterLine = -2;

    private static readonly Vector3 Far = new(312, WaterLine, 289);

    /// <summary>Where the ferry lies after this scene.</summary>
    public static readonly Vector3 Berth = new(258, WaterLine, 259);

    /// <summary>The direction in which the ferry lies there, in degrees.</summary>
    public static readonly float Heading = MathF.Atan2(Berth.X - Far.X, Berth.Z - Far.Z) * 180 / MathF.PI;

    public static CinematicBase Build(World world, SceneObject moored)
    {
        var scene = new SceneObject("Outro", world.SceneObject) { Active = false };
        var ferry = scene.Joint("Ferry", Far, Heading);
        var hull = ferry.Joint("Hull", default);
        hull.Add(new MeshFilter { Mesh = Ferry.Build() });
        hull.Add(new MeshRenderer { Materials = Surfaces.Lit });
        hull.Add(new SpinOnAxis { Axis = SpinOnAxis.Axes.Y, Speed = 0, Actions = SpinOnAxis.OtherActions.Bob });
        Template.Instantiate(Bursts.ChimneySmoke, hull).Transform.LocalPosition = Ferry.FunnelTop;
        // The wake has two arms, one of them turned round.
        Template.Instantiate(Bursts.Wake, ferry.Joint("Left", Ferry.Quarter));
        Template.Instantiate(Bursts.Wake, ferry.Joint("Right", Ferry.Quarter with { X = -Ferry.Quarter.X }, 180));
        var eye = scene.Joint("Eye", new(222, 5, 312), pitch: 5, yaw: 122);
        return (CinematicBase)scene.Add(new OutroCinematic
        {
            Transition = CinematicBase.Transitions.None,
            Camera = (Camera)eye.Add(new Camera { FieldOfView = 40, LeastAspect = 16 / 10f, Enabled = false, Far = 500, CullingMask = Layers.SeenOnLand }),
            Ferry = ferry.Transform,
            Berth = Berth,
            Moored = moored,
            Glide = new(6, 2, -14),
            Pan = 22,
            Bells = new AudioClipBundle { Name = "bells", Mixer = Assets.Find<AudioMixerGroup>(Loudness.Music), MinimumPlayInterval = -1 },
            Ring = static () => Music.Bells,
            Horn = SoundTable.Find("ferry"),
            HornTimes = [12, 42],
        });
    }
}
