/*
 * Builds a playable scene on top of HandsWorld, so that a test can drive the game page by keys and
 * pointers and check what the play camera does. The constructor sets up the play and its world,
 * then the cameras, then the page with its dispatcher, and runs two frames before the test gets
 * control. Under leads from a pixel back to a point of the world, and Hold feeds a key through the
 * device and the frame loop.
 */
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Tests.Input;

/// <summary>A running game with an input device: a flat sea under a camera that looks down on it at a slant.</summary>
public sealed class PlayedHands : HandsWorld
{
    public PlayedHands(float height = 35, float pitch = 55)
    {
        Play = Scene.Add("Game").Add<Play>();
        Play.World = new SceneObject("World", Play.SceneObject).Add<World>();
        var view = new SceneObject("Play camera", Play.SceneObject);
        view.Transform.Position = new(0, height, 0);
        view.Transform.Rotation = Turn.Euler(pitch, 0, 0);
        var lens = (Camera)view.Add(new Camera { FieldOfView = 45, Enabled = false });
        Play.Camera = (CameraGame)view.Add(new CameraGame { Camera = lens });
        Scene.Add("Cameras").Add(new CameraManagerZombies { MainCamera = Scene.Add("Main camera").Add<Camera>() });
        CameraManager.PushCamera(lens, CameraTransition_Instant.Default);
        Play.BeginFreshGame();

        Root.Add(new GUISubManager { AutoDisable = false });
        var page = Root.AddRect("Page");
        Dispatcher = page.Add<UXPlayDispatcher>();
        Dispatcher.Interactions = Surface;
        Page = page.Add<ViewedPage>();
        Page.PlayDispatcher = Dispatcher;
        Page.InitializeAndShow(Play);
        Step(2);
    }

    public Play Play { get; }
    public UXPlayDispatcher Dispatcher { get; }
    public ViewedPage Page { get; }
    public CameraGame Camera => Play.Camera!;
    public Vector3 Place => Camera.Transform.Position;

    /// <summary>The point of the sea that shows at a pixel.</summary>
    public Vector3 Under(float x, float y)
    {
        // The ray starts at the camera itself and takes only its direction from the pixel. A pixel
        // that shows no ground fails the test here, so no default point is returned.
        Assert.True(Play.World!.Raycast(new Ray(Place, Camera.Camera.ScreenRay(new(x, y)).Direction), out var hit));
        return hit.Position;
    }

    /// <summary>
    /// The key goes up after the last frame, so the game can learn of the release only in a frame
    /// that the caller steps afterwards.
    /// </summary>
    public void Hold(Key key, int frames = 1)
    {
        Device.Press(key);
        Step(frames);
        Device.Release(key);
    }

    public sealed class ViewedPage : UIPlay
    {
        /// <summary>
        /// GetActiveComponent answers with this value alone, so the page has no active component
        /// until a test sets one.
        /// </summary>
        public Component? Active { get; set; }
        public void View(ViewModes mode) => SetViewMode(mode);
        public override Component? GetActiveComponent() => Active;
    }
}
