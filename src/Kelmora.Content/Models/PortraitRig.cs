using Kelmora.Content.Kinds;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Rendering;

namespace Kelmora.Content.Models;

/// <summary>A camera before a face, with a lamp beside it. Each character who speaks has one.</summary>
internal static class PortraitRig
{
    /// <summary>Makes a camera before an empty place, for a thing that a page shows.</summary>
    public static (Camera Camera, Transform Pivot) MakeStage(SceneObject page)
    {
        var rig = Make();
        rig.SceneObject.Active = true;
        rig.Enabled = false;
        rig.Transform.SetParent(page.Transform);
        rig.Transform.ZeroLocal();
        rig.PreviewPivot.LocalRotation = Turn.Euler(0, 25, 0);
        rig.Camera.Transform.LocalPosition = new(0, 3.2f, 7);
        rig.Camera.Transform.LocalRotation = Turn.Euler(16, 180, 0);
        rig.Camera.FieldOfView = 28;
        rig.Camera.Far = 20;
        return (rig.Camera, rig.PreviewPivot);
    }

    /// <summary>Makes a portrait's camera. It is switched off, and on a layer that no other camera sees.</summary>
    public static PreviewRenderer Make()
    {
        var rig = new SceneObject("Portrait") { Layer = Layers.Preview, Active = false };
        var pivot = new SceneObject("Pivot", rig) { Layer = Layers.Preview };
        var lamp = new SceneObject("Lamp", rig).Add<Light>();
        lamp.Color = new(0.86f, 0.76f, 0.6f);
        lamp.ShadowStrength = 0;
        lamp.Transform.LocalRotation = Turn.Euler(28, 215, 0);
        var eye = new SceneObject("Eye", rig);
        eye.Transform.LocalPosition = new(0.55f, 1.68f, 3);
        eye.Transform.LocalRotation = Turn.Euler(0, 190.4f, 0);
        var camera = eye.Add(new Camera
        {
            Enabled = false, FieldOfView = 21, Near = 0.1f, Far = 10, CullingMask = 1 << Layers.Preview, ShadowDistance = 0,
            Clear = ClearMode.Color, Background = Color.Hex(0x1D2F3A),
            Atmosphere = new Atmosphere
            {
                Sun = lamp, HazeDistance = 0,
                AmbientSky = new(0.46f, 0.52f, 0.6f), AmbientEquator = new(0.38f, 0.4f, 0.44f), AmbientGround = new(0.3f, 0.27f, 0.25f),
            },
        });
        return rig.Add(new PreviewRenderer { Camera = camera, PreviewPivot = pivot.Transform });
    }
}
