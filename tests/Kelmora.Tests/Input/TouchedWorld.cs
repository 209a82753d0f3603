/*
 * Sets up a squad game with a page, a patch of building ground and a device of its own, so that
 * tests can click and tap at places given in world units. The constructor installs the device,
 * starts the squad world with Build as its extension, and then shows the page on a canvas. The
 * pointer methods convert their place with ToScreen, queue the event on the device and step the
 * frames it needs. The device and the input hook are static state, so an instance has to be
 * disposed before another test relies on them.
 */
using Kelmora.Bases;
using Kelmora.Content.Pages;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Tests.Units;

namespace Kelmora.Tests.Input;

/// <summary>A small game under a camera that looks straight down, with an input device.</summary>
internal sealed class TouchedWorld : IDisposable
{
    private const float PixelsPerUnit = 3;
    private const int ThingLayer = 9;

    /// <summary>
    /// The device that was in use before, put back by Dispose. The field initializer runs ahead of
    /// the constructor body, which replaces it.
    /// </summary>
    private readonly InputDevice _before = InputState.Device;

    public TouchedWorld()
    {
        InputState.Device = Device;
        Device.Resize(1000, 600);
        // Ties the device to the frame loop, so that each frame begins by taking in the events
        // queued since the last.
        FrameLoop.ReadInput = Device.BeginFrame;
        Squad = new SquadWorld { Extend = Build }.Start();
        var root = RectObjects.NewRect("Canvas");
        root.Add<Canvas>();
        root.Add<EventSystem>();
        root.Add(new GUISubManager { AutoDisable = false });
        var page = root.AddRect("Page");
        page.Rect().Fill();
        Page = page.Add<PlayedHands.ViewedPage>();
        Page.PlayDispatcher = WorldHands.Build(Page.SceneObject);
        Scenes.Active.Add(root);
        Page.InitializeAndShow(Squad.Game.Play);
        Step(2);
    }

    /// <summary>The way from the middle to the free ground.</summary>
    public static Vector3 GroundPlace => new(-30, 0, -20);

    public InputDevice Device { get; } = new();
    /// <summary>
    /// Null until Build has run.
    /// </summary>
    public BaseBuildArea Ground { get; private set; } = null!;
    public PlacementManager Placement => Squad.Game.Play.PlacementManager!;
    public SquadWorld Squad { get; }
    public PlayedHands.ViewedPage Page { get; }
    public World World => Squad.World;
    public SelectionManager Selection => World.Selection!;
    public UXGameInteractionDispatcher Hands => Page.PlayDispatcher!.GameInteractions!;
    public Vector3 Middle => SquadWorld.Middle;

    /// <summary>Adds a thing to touch, 6 wide and 2 high, at this distance from the middle.</summary>
    public T Add<T>(float x, float z, T thing) where T : MonoEntity
    {
        var body = new SceneObject(typeof(T).Name, World.SceneObject) { Layer = ThingLayer };
        body.Transform.Position = Middle + new Vector3(x, 0, z);
        body.Add(new Engine.Collision.BoxCollider { Size = new(6, 2, 6) });
        body.Add(thing);
        thing.SetContainer(World);
        return thing;
    }

    /// <summary>
    /// The middle of the world lies at the middle of the 1000 by 600 screen, and z runs along the
    /// screen's y. GroundPlace, at x -30 and z -20, comes out at pixel (410, 240). The scale only
    /// holds for the camera's present height and angle.
    /// </summary>
    public static Vector2 ToScreen(float x, float z) => new(500 + x * PixelsPerUnit, 300 + z * PixelsPerUnit);

    public void MoveTo(float x, float z)
    {
        Device.MoveMouse(ToScreen(x, z));
        Step();
    }

    public void Press(MouseButton button)
    {
        Device.Press(button);
        Step(2);
    }

    public void Release(MouseButton button)
    {
        Device.Release(button);
        Step(2);
    }

    public void Click(MouseButton button, float x, float z)
    {
        // The move gets a frame of its own, so the pointer already rests on the target when the
        // button goes down. A click takes five frames in all.
        MoveTo(x, z);
        Press(button);
        Release(button);
    }

    /// <summary>
    /// The finger goes up where it came down, so the tap holds no drag. It rests for three frames,
    /// and three more let the release take effect.
    /// </summary>
    public void Tap(float x, float z)
    {
        Device.TouchDown(0, ToScreen(x, z));
        Step(3);
        Device.TouchUp(0, ToScreen(x, z));
        Step(3);
    }

    public void Step(int frames = 1) => Squad.Game.Step(frames);

    public void Dispose()
    {
        // The hook is cleared and the former device restored before the squad world is torn down.
        FrameLoop.ReadInput = null;
        InputState.Device = _before;
        Squad.Dispose();
    }

    private void Build(World world)
    {
        // Free ground of 12 by 12, in a base that is lit.
        var segment = new SceneObject("Base", world.SceneObject)
            .Add(new BaseSegment { FileId = "base", Configuration = { InitialMode = BaseSegment.Modes.Activated } });
        segment.Transform.Position = SquadWorld.Middle + GroundPlace;
        // The nodes go round a square of 12.6, which leaves a margin of 0.3 on each side of the 12
        // by 12 ground. They are relative to the segment, which was moved to its place above.
        Ground = segment.SceneObject.Add(new BaseBuildArea
        {
            BaseSegment = segment, Nodes = [new(new(-6.3f, 6.3f)), new(new(6.3f, 6.3f)), new(new(6.3f, -6.3f)), new(new(-6.3f, -6.3f))],
        });
        world.Selection = new SceneObject("Selection", world.SceneObject).Add<SelectionManager>();
        world.MonoEffects = new SceneObject("Flashes", world.SceneObject).Add<Kelmora.Rendering.MonoEntityEffects>();
        world.GetAbove<Play>()!.PlacementManager = world.GetAbove<Play>()!.SceneObject.Add<PlacementManager>();
        var eyes = new List<Camera>();
        // Collects the cameras below the world, which are then switched on.
        world.GetBelow(eyes);
        foreach (var eye in eyes)
            eye.Enabled = true;
    }
}
