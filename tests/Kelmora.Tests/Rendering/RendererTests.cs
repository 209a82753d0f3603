using Kelmora.Engine.Graphics;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Rendering;

namespace Kelmora.Tests.Rendering;

public class RendererTests
{
    // Green where an object in the depth texture lies behind, and blue elsewhere.
    private const string Glass = """
        #pragma state queue=3000 blend=alpha write=off
        #include "Vertex.glsl"
        #ifdef VERTEX
        void main() { gl_Position = ViewProjection * vec4(WorldPosition(Position), 1.0); }
        #endif
        #ifdef FRAGMENT
        uniform sampler2D _CameraDepthTexture;
        out vec4 Pixel;
        void main()
        {
            float depth = texelFetch(_CameraDepthTexture, ivec2(gl_FragCoord.xy), 0).r;
            Pixel = depth > 0.0 && depth < 1.0 ? vec4(0, 1, 0, 1) : vec4(0, 0, 1, 1);
        }
        #endif
        """;

    private readonly Mesh _square = Shapes.Square();

    [Fact]
    public void Behind_panels_nothing_is_drawn_and_beside_them_the_same_as_ever()
    {
        using var context = new OffscreenContext();
        var stack = (CameraManagerZombies)context.Scene.Add("Cameras").Add(new CameraManagerZombies { MainCamera = context.Camera });
        stack.PushCamera(new FixedCamera(context.Camera), CameraTransition_Instant.Default);
        DrawnPicture whole = Look(), part;
        UIDepthProxy.DepthProxies.Add(new Panel(new(0, 0, 96, 20)));
        UIDepthProxy.DepthProxies.Add(new Panel(new(70, 20, 26, 44)));
        try { part = Look(); }
        finally { UIDepthProxy.DepthProxies.Clear(); }

        Expect.More(whole.Count(DrawnPicture.IsRed), 500);
        Expect.More(whole.Count(DrawnPicture.IsBlue), 500);
        var different = 0;
        for (var y = 0; y < 64; y++)
            for (var x = 0; x < 96; x++)
                if (x < 70 && y >= 20)
                    different += part[x, y] == whole[x, y] ? 0 : 1;
                else
                    Assert.Equal(new Color32(0, 0, 0, 255), part[x, y] with { A = 255 });
        // Edges may fall on the other side of a pixel's middle.
        Assert.InRange(different, 0, 12);
        Assert.Empty(context.Errors);

        DrawnPicture Look()
        {
            FrameLoop.Step();
            Draw.Mesh(_square, 0, Shapes.Plain(new(1, 0, 0)), Matrix.Placed(new(-1, 0, 6), Quaternion.Identity, new(2)));
            Draw.Mesh(_square, 0, new Material(new Shader("glass", Glass)), Matrix.Placed(new(2, 0, 5), Quaternion.Identity, new(1.5f)));
            return context.Render();
        }
    }

    [Fact]
    public void A_texture_of_depth_holds_only_opaque_things()
    {
        using var context = new OffscreenContext();
        var depth = new RenderTexture(32, 32, format: TextureFormat.Depth);
        var camera = (Camera)context.Scene.Add("Depth").Add(new Camera { Target = depth, IsOrthographic = true, OrthographicSize = 2, Near = 0, Far = 10 });
        camera.CullingMask = 1 << 5;
        context.Camera.CullingMask = 1;
        Draw.Mesh(_square, 0, Shapes.Plain(Color.White), Matrix.Moved(new(-1, 0, 5)), layer: 5);
        Draw.Mesh(_square, 0, new Material(new Shader("glass", Glass)), Matrix.Moved(new(1, 0, 5)), layer: 5);
        context.Render();

        camera.Enabled = false;
        Draw.Mesh(_square, 0, new Material("Unlit") { MainTexture = depth }, Matrix.Placed(new(0, 0, 5), Quaternion.Identity, new(20, 20, 1)));
        var picture = context.Render();
        Assert.Empty(context.Errors);
        Assert.InRange(picture.Pixels.Min(pixel => pixel.R), 100, 130);
    }

    [Fact]
    public void The_renderer_adds_its_features_and_removes_them_when_it_is_disposed()
    {
        using var context = new OffscreenContext();
        var pane = new Material(new Shader("glass", Glass));
        using (new ForwardRendererDataKv { Features = [new RenderFix()] }.Create())
            Assert.True(DrawnPicture.IsGreen(Look().Middle), "depth is drawn first");

        using var renderer = new ForwardRendererDataKv { TransparentLayerMask = ~1 }.Create();
        Show();
        renderer.Render();
        var pixels = GraphicsDevice.Current.Read(null, new(48, 32, 1, 1));
        pixels.Wait();
        Assert.True(DrawnPicture.IsRed(pixels.Data<Color32>()[0]), "no pane on this layer");
        Assert.Empty(context.Errors);

        DrawnPicture Look()
        {
            Show();
            return context.Render();
        }

        void Show()
        {
            Draw.Mesh(_square, 0, Shapes.Plain(new(1, 0, 0)), Matrix.Moved(new(0, 0, 6)));
            Draw.Mesh(_square, 0, pane, Matrix.Moved(new(0, 0, 4)));
        }
    }

    private sealed class Panel(Rect rect) : IUIDepthProxy
    {
        public Rect RequireScreenRect() => rect;
    }
}
