/*
 * Turns the live cameras and the queued draws into one finished picture per frame. Render sets up
 * the device, the bones and the screen textures, draws the requested cameras, then the sorted live
 * ones, then the interface, and copies the result to the window. Each camera goes through one
 * fixed path: describe the view, gather what is visible, draw the sun's shadows, then run the
 * passes in order. The view lists, the shadow map and the command recorder are shared by all
 * cameras and refilled for each, so one camera must be finished before the next begins. The
 * instance matrices set on the device are shared state too, and are set again whenever another
 * list or a pass has replaced them.
 */
using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// Draws a frame. For each live camera: the sun's shadows, depth if a shader needs it, opaque objects, the sky,
/// transparent objects, effects. Then the interface over everything. A camera whose target holds only depth draws only
/// opaque objects.
/// </summary>
public class SceneRenderer : IDisposable
{
    // Objects smaller than this share of the view's height are left out.
    private const float SmallestShare = 0.002f;

    private static readonly PropertyId ShadowMapId = "_ShadowMap";
    private static readonly PropertyId DepthTextureId = "_CameraDepthTexture";
    private static readonly PropertyId ClipToWorld = "_ClipToWorld";
    private static readonly RunValue<List<Camera>> Requests = new(static () => []);

    /// <summary>
    /// The view of the last main camera that was drawn. It is not reset between frames, so it stays
    /// in use while no main camera draws.
    /// </summary>
    private ViewBlock? _mainView;
    private readonly ViewList _sunView = new();
    private readonly ViewList _view = new();
    private readonly RenderCommands _commands = new();
    private readonly Material _sky = new("SkyDome");
    private RenderTexture? _shadowMap;
    private RenderTexture? _screen;

    // The texture that cameras without a target draw into: the same as _screen, or a smaller one.
    private RenderTexture? _world;

    private static GraphicsDevice Device => GraphicsDevice.Current;

    /// <summary>The layers whose opaque objects are drawn, for all cameras.</summary>
    public int OpaqueLayers { get => _view.OpaqueLayers; init => _view.OpaqueLayers = value; }

    /// <summary>The layers whose transparent objects are drawn, for all cameras.</summary>
    public int TransparentLayers { get => _view.TransparentLayers; init => _view.TransparentLayers = value; }

    /// <summary>Draws a camera once, at the start of the next frame, even if it is switched off.</summary>
    public static void Request(Camera camera)
    {
        // A camera requested several times before the next frame is still drawn once.
        if (!Requests.Value.Contains(camera))
            Requests.Value.Add(camera);
    }

    /// <summary>Draws this frame, and empties the queue of draws.</summary>
    public void Render()
    {
        Device.BeginFrame();
        _commands.BeginFrame();
        Skeletons.Prepare();
        RequireScreen();
        var whole = new RectInt(0, 0, InputState.ScreenWidth, InputState.ScreenHeight);

        var overScreen = OverScreen(whole);

        _commands.Begin(null, null, whole, overScreen);
        RenderPasses.Run(RenderStage.FrameStart, _commands);
        // The count is read once, so a request made while these cameras draw waits for the next
        // frame. Each camera leaves the list before it is drawn and can therefore be requested
        // again meanwhile.
        for (var left = Requests.Value.Count; left > 0; left--)
        {
            var camera = Requests.Value[0];
            Requests.Value.RemoveAt(0);
            if (camera.IsAlive())
                Render(camera);
        }

        Camera.Sort();
        var anyOnScreen = false;
        for (var i = 0; i < Camera.All.Count; i++)
        {
            var camera = Camera.All[i];
            // Cameras clear only their own rectangles, so the first one without a target blackens
            // the whole texture; otherwise gaps between cameras would show an older frame.
            if (camera.Target is null && !anyOnScreen)
            {
                anyOnScreen = true;
                var all = new RectInt(0, 0, _world!.Width, _world.Height);
                Device.SetTarget(_world, all, all);
                Device.Clear(Color.Black, true);
            }
            Render(camera);
        }

        // The interface is drawn before the samples are joined, because its shapes have edges to be smoothed as well.
        _commands.Begin(null, _screen, whole, overScreen);
        // With a world picture only depth is cleared: if _world is _screen, its colours must stay,
        // but its depth would hide parts of the interface. If they differ, the blit below fills in
        // the colours.
        Device.Clear(anyOnScreen ? null : Color.Black, true);
        if (anyOnScreen && _world != _screen)
            _commands.Blit(_world!, _screen);
        RenderPasses.Run(RenderStage.Interface, _commands);
        Device.Copy(_screen!, null);
        // Emptied only after the last camera, because each camera draws from the same queue.
        Draw.Queue.Clear();
        // Compute shaders that run before the next frame need the view of the player's camera.
        if (_mainView is { } seen)
            Device.SetView(seen);
    }

    public virtual void Dispose()
    {
        GC.SuppressFinalize(this);
        _shadowMap?.Destroy();
        _screen?.Destroy();
        _world?.Destroy();
    }

    /// <summary>
    /// Draws one camera into its target, or into _world if it has none. The order matters: the
    /// shadows need the heights found by Gather, and they still change the block that the later
    /// passes use.
    /// </summary>
    private void Render(Camera camera)
    {
        var rect = Visible(camera);
        if (rect.Width < 1 || rect.Height < 1)
            return;
        var target = camera.Target ?? _world;
        var block = Describe(camera, rect);
        var position = camera.Transform.Position;
        var forward = camera.Transform.Forward;

        // Dividing by the vertical scale of the projection turns a share of the view's height into
        // a ratio of size to distance. With a vertical angle of 60 degrees the scale is about
        // 1.73, so at a bias of 1 the limit is 0.002 / 1.73, about 0.0012. A narrower view or a
        // higher bias lowers it and keeps more objects. In an orthographic view size doesn't
        // depend on distance, so 0 leaves nothing out.
        _view.Gather(block.ViewProjection, position, forward, camera.CullingMask,
            smallest: camera.IsOrthographic ? 0 : SmallestShare / GraphicsQuality.DetailBias / MathF.Abs(block.Projection[1, 1]));
        var isDepthAlone = target!.Format == TextureFormat.Depth;
        if (!isDepthAlone)
            RenderShadows(camera, ref block);

        // Kept only now, so that it includes the shadow values that RenderShadows wrote.
        if (camera.IsMain)
            _mainView = block;

        // RenderShadows may have left the sun's matrices on the device, and the commands of _view
        // index into its own.
        Device.SetInstances(_view.Instances);
        _commands.HasReplacedInstances = false;
        if (isDepthAlone)
        {
            _commands.Begin(camera, target, rect, block);
            Device.Clear(null, true);
            Run(_view.Opaque, DrawCommand.DepthPass);
            return;
        }
        // Drawn before Begin, because it sets a target of its own; Begin then returns to the
        // camera's target.
        var depth = camera.NeedsDepthTexture || RenderPasses.NeedDepth(camera) ? RenderDepth(rect, target, block) : null;

        _commands.Begin(camera, target, rect, block);
        // Sky and Depth both clear depth alone; for Sky the colours come from the fill after the
        // opaque objects.
        if (camera.Clear != ClearMode.Nothing)
            Device.Clear(camera.Clear == ClearMode.Color ? camera.Background : null, true);
        RenderPasses.Run(RenderStage.BeforeOpaque, _commands);
        Run(_view.Opaque);
        RenderPasses.Run(RenderStage.BeforeSky, _commands);
        if (camera.Clear == ClearMode.Sky)
        {
            // The inverse leads from a point on the screen back into the world. The material is
            // shared, so it is set for each camera.
            _sky.SetMatrix(ClipToWorld, block.ViewProjection.Inverse);
            _commands.Fill(_sky);
        }
        RenderPasses.Run(RenderStage.BeforeTransparent, _commands);
        Run(_view.Transparent);
        RenderPasses.Run(RenderStage.Effects, _commands);
        // Given back only after the last stage, since effects may still read it.
        if (depth is not null)
            _commands.Release(depth);
    }

    /// <summary>
    /// Draws commands of _view, first restoring its matrices if a pass has replaced them. An empty
    /// list returns before the flag is reset, so the next list that isn't empty still restores
    /// them. Pass 0 leaves each command its own pass.
    /// </summary>
    private void Run(ReadOnlySpan<DrawCommand> commands, int pass = 0)
    {
        if (commands.IsEmpty)
            return;
        if (_commands.HasReplacedInstances)
            Device.SetInstances(_view.Instances);
        _commands.HasReplacedInstances = false;
        foreach (ref readonly var command in commands)
            Device.Draw(pass == 0 ? command : command with { Pass = pass });
    }

    /// <summary>
    /// Draws the shadow map for one camera and writes its matrix and range into the block. Without
    /// a sun, strength, distance or map size, it sets the strength in SunDirection.W to 0 and
    /// leaves the map alone.
    /// </summary>
    private void RenderShadows(Camera camera, ref ViewBlock block)
    {
        if (AirOf(camera).FindSun() is not { ShadowStrength: > 0 } sun || camera.ShadowDistance <= 0 || GraphicsQuality.ShadowMapSize is not (> 0 and var size))
        {
            block.SunDirection.W = 0;
            return;
        }
        var shadow = new SunShadow(camera, sun, size, _view.Lowest, _view.Highest);
        if (shadow.IsEmpty)
        {
            block.SunDirection.W = 0;
            return;
        }
        // Also true while there is no map yet, as null differs from any size. One map serves all
        // cameras, since each uses it up before the next one draws.
        if (_shadowMap?.Width != size)
        {
            _shadowMap?.Destroy();
            _shadowMap = new RenderTexture(size, size, true, TextureFormat.Depth, name: "Sun shadows");
        }
        block.WorldToShadow = shadow.WorldToMap;
        block.ShadowRange = shadow.Range;
        _sunView.GatherCasters(shadow, camera.CullingMask, block.ViewProjection, _view.Lowest);

        // Only the matrix changes to the sun's; the camera's position and the rest stay, and block
        // keeps the camera's own matrix for later passes.
        var fromSun = block;
        fromSun.ViewProjection = shadow.ViewProjection;
        var whole = new RectInt(0, 0, size, size);
        Device.SetTarget(_shadowMap, whole, whole);
        Device.Clear(null, true);
        Device.SetView(fromSun);
        Device.SetInstances(_sunView.Instances);
        foreach (ref readonly var command in _sunView.Opaque)
            Device.Draw(command with { Pass = DrawCommand.DepthPass });
        ShaderGlobals.SetTexture(ShadowMapId, _shadowMap);
    }

    private RenderTexture RenderDepth(RectInt rect, RenderTexture target, in ViewBlock block)
    {
        // As large as the whole target, so that the same rectangle fits both. The caller has to
        // release it.
        var depth = _commands.Take(target.Width, target.Height, format: TextureFormat.Depth);
        Device.SetTarget(depth, rect, rect);
        Device.Clear(null, true);
        Device.SetView(block);
        Run(_view.Opaque, DrawCommand.DepthPass);
        ShaderGlobals.SetTexture(DepthTextureId, depth);
        return depth;
    }

    /// <summary>
    /// Makes _screen and _world fit the window and the quality settings. At 1920 by 1080 and a
    /// scale of 0.75, _world is 1440 by 810; at a scale of 1 both are normally one texture, and
    /// Render needs no blit.
    /// </summary>
    private void RequireScreen()
    {
        var (width, height, samples) = (InputState.ScreenWidth, InputState.ScreenHeight, GraphicsQuality.Samples);
        if (!Fits(_screen, width, height, samples))
        {
            // Forgotten before the shared texture is destroyed, or _world would still point to it.
            if (_world == _screen)
                _world = null;
            _screen?.Destroy();
            _screen = new RenderTexture(width, height, samples: samples, name: "Screen");
        }
        width = Scaled(width, GraphicsQuality.WorldScale);
        height = Scaled(height, GraphicsQuality.WorldScale);
        if (Fits(_world, width, height, samples))
            return;
        // A shared texture must survive here, because it is still the screen.
        if (_world != _screen)
            _world?.Destroy();
        _world = Fits(_screen, width, height, samples) ? _screen
            : new RenderTexture(width, height, samples: samples, name: "World") { Filter = TextureFilter.Linear };
    }

    private static bool Fits(RenderTexture? texture, int width, int height, int samples) =>
        texture is not null && (texture.Width, texture.Height, texture.Samples) == (width, height, samples);

    private static int Scaled(float pixels, float scale) => (int)MathF.Round(pixels * scale);

    /// <summary>The part of the target that the camera covers, in whole pixels.</summary>
    private static RectInt Visible(Camera camera)
    {
        var rect = camera.PixelRect;
        var scale = camera.Target is null ? GraphicsQuality.WorldScale : 1;
        // Edges are scaled, not widths, so neighbours stay joined: an edge at 333 with a scale of
        // 0.75 becomes 250 for both cameras. A rectangle outside the target ends up with no
        // positive size, and Render skips it.
        return RectInt.FromMinMax(
            Math.Max(Scaled(rect.XMin, scale), 0), Math.Max(Scaled(rect.YMin, scale), 0),
            Math.Min(Scaled(rect.XMax, scale), Scaled(camera.TargetWidth, scale)), Math.Min(Scaled(rect.YMax, scale), Scaled(camera.TargetHeight, scale)));
    }

    /// <summary>
    /// The view for passes without a camera, such as the interface. Its world is the screen, in pixels from the lower
    /// left corner.
    /// </summary>
    private static ViewBlock OverScreen(RectInt whole)
    {
        var projection = Matrix.Orthographic(0, whole.Width, 0, whole.Height, -1000, 1000);
        // As in every camera, points with a smaller z are nearer.
        var forward = Matrix.Scaled(new(1, 1, -1));
        // The values follow Describe: CameraPosition.W of 1 marks an orthographic view,
        // SunDirection.W of 0 means no shadows, and Haze.X of 0 no haze.
        return new()
        {
            Projection = projection,
            ViewProjection = projection * forward,
            WorldToCamera = forward,
            CameraPosition = new(0, 0, 0, 1),
            ViewRect = new(0, 0, whole.Width, whole.Height),
            Time = ShaderTime,
            // Models in the interface are lit from the upper left, in front of them.
            SunDirection = new(-0.45f, 0.65f, -0.61f, 0),
            SunColor = new(0.78f, 0.75f, 0.69f, 1),
            AmbientSky = new(0.5f, 0.54f, 0.6f, 1),
            AmbientEquator = new(0.4f, 0.42f, 0.45f, 1),
            AmbientGround = new(0.3f, 0.29f, 0.28f, 1),
            Haze = new(0, 0, 1, 0),
        };
    }

    /// <summary>
    /// The seconds wrap before the cast, because a float grows coarser with size: near 3600 its
    /// steps are still about 0.00024. Shaders see the value jump back to 0 at each wrap.
    /// </summary>
    private static Vector4 ShaderTime => new(Clock.TimeInHour, (float)(Clock.UnscaledNow % Clock.SecondsInHour), Clock.FrameTime, 0);

    private static Atmosphere AirOf(Camera camera) => camera.Atmosphere ?? Atmosphere.Current;

    /// <summary>
    /// Fills the block from the camera and its atmosphere. SunDirection points towards the sun,
    /// against its light; without a sun it points up, with no colour or strength. A haze distance
    /// of 200 gives 0.005, and 0 gives 0 instead of a division by zero.
    /// </summary>
    private static ViewBlock Describe(Camera camera, RectInt rect)
    {
        var air = AirOf(camera);
        var transform = camera.Transform;
        var sun = air.FindSun();
        var block = new ViewBlock
        {
            WorldToCamera = camera.WorldToCamera,
            Projection = camera.Projection,
            CameraPosition = new(transform.Position, camera.IsOrthographic ? 1 : 0),
            CameraRight = new(transform.Right, 0),
            CameraUp = new(transform.Up, 0),
            CameraForward = new(transform.Forward, 0),
            ViewRect = new(rect.X, rect.Y, rect.Width, rect.Height),
            Time = ShaderTime,
            SunDirection = new(sun is null ? Vector3.UnitY : -sun.Transform.Forward, sun?.ShadowStrength ?? 0),
            SunColor = sun?.Color.Vector ?? default,
            AmbientSky = air.AmbientSky,
            AmbientEquator = air.AmbientEquator,
            AmbientGround = air.AmbientGround,
            SkyTop = air.TopUnder(sun?.Color ?? default),
            SkyHorizon = air.HorizonUnder(sun?.Color ?? default),
            Haze = new(air.HazeDistance > 0 ? 1 / air.HazeDistance : 0, air.HazeMost, camera.Atmosphere is null ? 0 : 1, 0),
        };
        // The right-hand matrix applies first: world to camera, then projection.
        block.ViewProjection = block.Projection * block.WorldToCamera;
        return block;
    }
}
