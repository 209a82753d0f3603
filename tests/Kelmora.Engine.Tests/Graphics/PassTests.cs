/*
 * Checks how custom render passes take part in a frame: what they can read and draw, when they
 * run, and how their temporary textures live. A test registers a Pass for a stage with
 * RenderPasses.Add, and the renderer calls its Execute during context.Render. Disposing the
 * registration removes the pass, so the using declarations keep it from running in other tests.
 * The last two tests use no pass and show render textures on objects instead.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Graphics;

public class PassTests
{
    private static readonly Material Red = Shapes.Plain(new(1, 0, 0));

    /// <summary>
    /// Wraps a lambda as a pass, so each test can state its work in place.
    /// </summary>
    private sealed class Pass(RenderStage stage, Action<RenderCommands> execute) : RenderPass
    {
        public override RenderStage Stage => stage;
        /// <summary>
        /// Effects ask for the depth texture, which the tests below read as _CameraDepthTexture.
        /// </summary>
        public override bool NeedsDepth => stage == RenderStage.Effects;
        public override void Execute(RenderCommands commands) => execute(commands);
    }

    [Fact]
    public void An_effect_reads_depth_and_colour_and_writes_the_cameras_picture()
    {
        using var context = new OffscreenContext();
        context.Camera.HasEffects = true;
        // Swaps red and blue, and paints the background green.
        var swap = new Material(new Shader("swap", """
            #pragma state depth=always write=off cull=none
            #include "Screen.glsl"
            #ifdef FRAGMENT
            uniform sampler2D _CameraDepthTexture;
            void main() { Pixel = texture(_CameraDepthTexture, vTexCoord).r == 1.0 ? vec4(0, 1, 0, 1) : texture(_SourceTex, vTexCoord).bgra; }
            #endif
            """));
        // Sampling a texture while drawing into it gives undefined results, so the picture is
        // first copied and then drawn back through the swap material. The copy is released only
        // after its last use.
        using var effect = RenderPasses.Add(new Pass(RenderStage.Effects, commands =>
        {
            var copy = commands.Take(commands.Target!.Width, commands.Target.Height);
            commands.Blit(commands.Target, copy);
            commands.Blit(copy, commands.Target, swap);
            commands.Release(copy);
        }));
        // In this stage positions are pixels. The square spans -1 to 1, so scale 5 around (5, 5)
        // covers 0 to 10 on both axes: 100 pixels, with (9, 9) as the last corner. They stay red
        // because the swap has already run.
        using var corner = RenderPasses.Add(new Pass(RenderStage.Interface, commands =>
            commands.Draw(Shapes.Square(), 0, Red, Matrix.Placed(new(5, 5, 0), Quaternion.Identity, new(5)))));

        Draw.Mesh(Shapes.Square(), 0, Red, Matrix.Moved(new(0, 0, 5)));
        var picture = context.Render();
        Assert.True(DrawnPicture.IsBlue(picture.Middle));
        Assert.True(DrawnPicture.IsGreen(picture[90, 60]));
        Assert.Equal(100, picture.Count(DrawnPicture.IsRed));
        Assert.True(DrawnPicture.IsRed(picture[9, 9]), "the interface is drawn last, in pixels");
        Assert.Empty(context.Errors);
    }

    [Fact]
    public void The_depth_texture_of_an_effect_is_released_after_each_frame()
    {
        using var context = new OffscreenContext();
        context.Camera.HasEffects = true;
        var seen = new HashSet<Texture?>();
        // Collects the depth texture of five frames in a set. If one were not released, the next
        // frame would need another, and the set would hold more than one.
        using var effect = RenderPasses.Add(new Pass(RenderStage.Effects, _ => seen.Add(ShaderGlobals.Values.GetTexture("_CameraDepthTexture"))));
        for (var frame = 0; frame < 5; frame++)
            context.Render();
        Assert.NotNull(Assert.Single(seen));
    }

    [Fact]
    public void A_pass_that_throws_does_not_stop_the_others()
    {
        using var context = new OffscreenContext();
        using var bad = RenderPasses.Add(new Pass(RenderStage.BeforeOpaque, commands =>
        {
            // Leaves the pass with a changed target before it throws, so the renderer must set the
            // camera's target again as well as catch the exception.
            commands.SetTarget(null);
            throw new InvalidOperationException("no");
        }));
        Draw.Mesh(Shapes.Square(), 0, Red, Matrix.Moved(new(0, 0, 5)));
        Assert.True(DrawnPicture.IsRed(context.Render().Middle));
        Assert.Single(context.Errors);
    }

    [Fact]
    public void A_pass_that_removes_itself_does_not_make_another_miss_a_frame()
    {
        using var context = new OffscreenContext();
        var ran = new List<string>();
        // Declared before the assignment so that the lambda can capture it; it is set by the time
        // the pass runs.
        IDisposable? once = null;
        once = RenderPasses.Add(new Pass(RenderStage.FrameStart, _ =>
        {
            ran.Add("once");
            // Removes the pass while the renderer is going through the passes. If the rest moved
            // up under a running index, the next one would be skipped in the first frame.
            once!.Dispose();
        }));
        using var always = RenderPasses.Add(new Pass(RenderStage.FrameStart, _ => ran.Add("always")));
        context.Render();
        context.Render();
        Assert.Equal(["once", "always", "always"], ran);
    }

    [Theory]
    [InlineData(TextureFormat.Rgba8)]
    [InlineData(TextureFormat.Depth)]
    public void Temporary_textures_are_used_again_and_freed_once_they_are_no_longer_requested(TextureFormat format)
    {
        using var context = new OffscreenContext();
        var taken = new List<RenderTexture>();
        // The lambda captures the variable, not its value, so changing it to 16 below changes what
        // later frames request.
        var size = 8;
        using var pass = RenderPasses.Add(new Pass(RenderStage.FrameStart, commands =>
        {
            var picture = commands.Take(size, size, format: format);
            taken.Add(picture);
            commands.Release(picture);
        }));
        context.Render();
        size = 16;
        for (var frame = 0; frame < 100; frame++)
            context.Render();
        // The first entry is the texture of size 8, unused for 100 frames and therefore freed. The
        // other 100 entries must be one and the same texture of size 16.
        Assert.False(taken[0].IsAlive());
        Assert.Single(taken.Skip(1).Distinct());
        Assert.True(taken[^1].IsAlive());
    }

    [Fact]
    public void A_switched_off_camera_draws_on_request_into_a_texture_that_other_objects_show()
    {
        using var context = new OffscreenContext();
        var portrait = new RenderTexture(32, 32, samples: 4);
        var preview = context.Scene.Add("preview").Add<Camera>();
        // A disabled camera takes no part in normal frames; only the request below makes it draw.
        preview.Enabled = false;
        preview.Target = portrait;
        preview.Clear = ClearMode.Color;
        preview.Background = new(0, 0, 1);
        // The preview camera sees only layer 5, where the red square is queued.
        preview.CullingMask = 1 << 5;
        Draw.Mesh(Shapes.Square(), 0, Red, Matrix.Moved(new(0, 0, 5)), layer: 5);
        SceneRenderer.Request(preview);
        var shown = context.Render(portrait);
        Assert.True(DrawnPicture.IsRed(shown.Middle) && DrawnPicture.IsBlue(shown[2, 2]));

        // Limits the main camera to layer 0, so it sees the square that shows the portrait.
        context.Camera.CullingMask = 1;
        Draw.Mesh(Shapes.Square(), 0, new Material("Unlit") { MainTexture = portrait }, Matrix.Moved(new(0, 0, 3)));
        // The preview is not requested again, so the portrait must still hold its picture from the
        // frame before, with the four samples resolved into a readable texture.
        var picture = context.Render();
        Assert.True(DrawnPicture.IsRed(picture.Middle));
        Expect.More(picture.Count(DrawnPicture.IsBlue), 300);
        Assert.Empty(context.Errors);
    }

    [Fact]
    public void A_texture_that_was_never_drawn_does_not_spoil_the_frame_that_shows_it()
    {
        using var context = new OffscreenContext();
        var empty = new RenderTexture(32, 32, samples: 4);
        // This square uses the undrawn texture and lies behind the red one at z 3. Its own look is
        // not checked, only that the rest of the frame is intact and no error is reported.
        Draw.Mesh(Shapes.Square(), 0, new Material("Unlit") { MainTexture = empty, Queue = 1000 }, Matrix.Moved(new(0, 0, 9)));
        Draw.Mesh(Shapes.Square(), 0, Red, Matrix.Moved(new(0, 0, 3)));
        Assert.True(DrawnPicture.IsRed(context.Render().Middle));
        Assert.Empty(context.Errors);
    }
}
