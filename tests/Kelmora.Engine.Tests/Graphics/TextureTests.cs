/*
 * Textures are filled from code, drawn on a square in an offscreen context and judged by the
 * colour of single pixels. Draw.Mesh is called again before each Render that needs the square. The
 * tests cover row order, rewriting, packed formats, array slices and mipmaps, and the last one
 * follows GL texture names to see that they are freed.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Graphics;

public class TextureTests
{
    [Fact]
    public void A_texture_is_rewritten_in_place_from_the_bottom_up()
    {
        using var context = new OffscreenContext();
        var texture = new Texture(2, 2) { Filter = TextureFilter.Point };
        var material = new Material("Unlit") { MainTexture = texture };
        var square = Shapes.Square();
        Color32 red = new(255, 0, 0), green = new(0, 255, 0);

        // The second round swaps the colours in the same texture, so a picture that still showed
        // the first upload would fail.
        foreach (var (bottom, top) in new[] { (red, green), (green, red) })
        {
            // The first two pixels are the bottom row, which shows at height 26, below the middle.
            // The last two show at height 38.
            texture.SetPixels<Color32>([bottom, bottom, top, top]);
            Draw.Mesh(square, 0, material, Matrix.Moved(new(0, 0, 3)));
            var picture = context.Render();
            Assert.Equal(bottom, picture[48, 26]);
            Assert.Equal(top, picture[48, 38]);
        }

        // The loop leaves green below and red above. Filling only row 1, the upper one, must
        // therefore make both rows green.
        texture.EditRows<Color32>(1, 1).Fill(green);
        Draw.Mesh(square, 0, material, Matrix.Moved(new(0, 0, 3)));
        var rewritten = context.Render();
        Assert.Equal((green, green), (rewritten[48, 26], rewritten[48, 38]));

        texture.Destroy();
        Draw.Mesh(square, 0, material, Matrix.Moved(new(0, 0, 3)));
        // The material still refers to the destroyed texture, and the square must then be drawn
        // white without an error.
        Assert.Equal(Color32.White, context.Render().Middle);
        Assert.Empty(context.Errors);
    }

    /// <summary>
    /// In 0x07E0 the six middle bits are set, which are green in 565. In 0xFF00 the high byte is
    /// set, which is the second byte in little-endian memory and so the green of Rg8.
    /// </summary>
    [Theory]
    [InlineData(TextureFormat.Rgb565, 0x07E0)]
    [InlineData(TextureFormat.Rg8, 0xFF00)]
    public void Packed_formats_keep_their_channels(TextureFormat format, int green)
    {
        using var context = new OffscreenContext();
        var texture = new Texture(4, 4, format);
        texture.Edit<ushort>().Fill((ushort)green);
        Draw.Mesh(Shapes.Square(), 0, new Material("Unlit") { MainTexture = texture }, Matrix.Moved(new(0, 0, 3)));
        Assert.True(DrawnPicture.IsGreen(context.Render().Middle));
    }

    [Fact]
    public void An_array_draws_the_slice_that_is_requested()
    {
        using var context = new OffscreenContext();
        var array = new TextureArray(8, 8, 3);
        for (var slice = 0; slice < 3; slice++)
        {
            var pixels = new Color32[64];
            // Only slice 2 is blue, the slice the shader below names. Reading slice 0 or 1 would
            // give red.
            Array.Fill(pixels, slice == 2 ? new Color32(0, 0, 255) : new Color32(255, 0, 0));
            array.SetPixels<Color32>(pixels, slice);
        }
        var material = new Material(new Shader("slices", """
            #include "Vertex.glsl"
            uniform sampler2DArray _Layers;
            #ifdef VERTEX
            void main() { gl_Position = ViewProjection * vec4(WorldPosition(Position), 1.0); }
            #endif
            #ifdef FRAGMENT
            out vec4 Pixel;
            void main() { Pixel = texture(_Layers, vec3(0.5, 0.5, 2.0)); }
            #endif
            """));
        // The array reaches the shader through the globals, as the material is given no texture.
        ShaderGlobals.SetTexture("_Layers", array);
        Draw.Mesh(Shapes.Square(), 0, material, Matrix.Moved(new(0, 0, 3)));
        Assert.True(DrawnPicture.IsBlue(context.Render().Middle));
        Assert.Empty(context.Errors);
    }

    /// <summary>
    /// Level 1 is 2 by 1 pixels: (0 + 100 + 100 + 200) / 4 = 100 on the left and (200 + 40 + 200 +
    /// 40) / 4 = 120 on the right. Level 2 is one pixel, (100 + 120) / 2 = 110, so both sides read
    /// the same.
    /// </summary>
    [Theory, InlineData(1, 100, 120), InlineData(2, 110, 110)]
    public void Each_mipmap_level_averages_the_pixels_of_the_one_before(int level, int left, int right)
    {
        using var context = new OffscreenContext();
        var texture = new Texture(4, 2, mipmaps: true) { Filter = TextureFilter.Point };
        texture.SetPixels<Color32>(Array.ConvertAll((byte[])[0, 100, 200, 40, 100, 200, 200, 40], static red => new Color32(red, 0, 0)));
        // textureLod takes the level from the uniform, so the size of the square on the screen has
        // no say in it.
        var material = new Material(new Shader("levels", """
            #include "ModelVertex.glsl"
            uniform float _Level;
            #ifdef FRAGMENT
            void main() { Pixel = textureLod(_MainTex, vTexCoord, _Level); }
            #endif
            """)) { MainTexture = texture };
        material.SetFloat("_Level", level);
        Draw.Mesh(Shapes.Square(), 0, material, Matrix.Moved(new(0, 0, 3)));
        var picture = context.Render();
        Assert.Equal((left, right), (picture[44, 32].R, picture[52, 32].R));
        Assert.Empty(context.Errors);
    }

    [Fact]
    public void The_memory_of_destroyed_and_of_unreferenced_textures_is_freed_on_the_card()
    {
        using var context = new OffscreenContext();
        var gl = ((GlDevice)GraphicsDevice.Current).Gl;
        var material = new Material("Unlit");
        var names = new List<uint>();
        for (var round = 0; round < 2; round++)
        {
            // The first round destroys the texture, the second merely drops the last reference to
            // it.
            Use(destroy: round == 0);
            GC.Collect();
            GC.WaitForPendingFinalizers();
            // Finalizers run on a thread of their own, where the GL context is not current. A
            // render follows them so that the names can be deleted before the check.
            context.Render();
        }
        Assert.All(names, name => Assert.False(gl.IsTexture(name)));

        // Without inlining, the local variable of Use is gone when it returns and cannot keep the
        // texture alive through the collection.
        [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
        void Use(bool destroy)
        {
            var texture = new Texture(4, 4);
            material.MainTexture = texture;
            Draw.Mesh(Shapes.Square(), 0, material, Matrix.Moved(new(0, 0, 3)));
            context.Render();
            // The name is read after a render, because IsTexture is true only for a name that has
            // been bound.
            names.Add(((GlTexture)texture.Twin!).Name);
            Assert.True(gl.IsTexture(names[^1]));
            // The material outlives this call and would otherwise keep the texture referenced.
            material.MainTexture = null;
            if (destroy)
                texture.Destroy();
        }
    }
}
