/*
 * Checks how shaders get their values, keywords and detail levels, and how compile errors are
 * reported. Most tests build a variant of the FromGlobal source, draw it on a square through Show,
 * and read the middle pixel as the shader's answer. Compilation needs a graphics context, so each
 * test opens one, and errors gather in its Errors list.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Graphics;

public class ShaderTests
{
    /// <summary>
    /// Paints the square in _Mood, blue by default, and inverts it under the INVERTED keyword.
    /// Other tests replace the text "Pixel = _Mood;", so changing that line makes their replacement
    /// silently do nothing.
    /// </summary>
    private const string FromGlobal = """
        #pragma keywords INVERTED
        #include "Vertex.glsl"
        uniform vec4 _Mood = vec4(0, 0, 1, 1);
        #ifdef VERTEX
        void main() { gl_Position = ViewProjection * vec4(WorldPosition(Position), 1.0); }
        #endif
        #ifdef FRAGMENT
        out vec4 Pixel;
        void main()
        {
            Pixel = _Mood;
        #ifdef INVERTED
            Pixel.rgb = 1.0 - Pixel.rgb;
        #endif
        }
        #endif
        """;

    /// <summary>
    /// Queues the square for one frame and renders it, so each call shows only the given material.
    /// </summary>
    private static DrawnPicture Show(OffscreenContext context, Material material, PropertySet? properties = null)
    {
        Draw.Mesh(Shapes.Square(), 0, material, Matrix.Moved(new(0, 0, 3)), properties);
        return context.Render();
    }

    [Fact]
    public void A_global_value_reaches_shaders_that_are_compiled_later_and_yields_to_the_materials_own()
    {
        using var context = new OffscreenContext();
        Assert.True(DrawnPicture.IsBlue(Show(context, new(new Shader("early", FromGlobal))).Middle), "never set: the shader's own default");

        ShaderGlobals.SetColor("_Mood", new(1, 0, 0));
        // Created after the global was set, so the value must be applied to a shader that did not
        // exist at that time.
        var material = new Material(new Shader("late", FromGlobal));
        Assert.True(DrawnPicture.IsRed(Show(context, material).Middle));

        material.SetColor("_Mood", new(0, 1, 0));
        Assert.True(DrawnPicture.IsGreen(Show(context, material).Middle));

        // Values given with a draw win over the material's, but only for that draw: the next one
        // without them is green again.
        var own = new PropertySet();
        own.SetColor("_Mood", new(0, 0, 1));
        Assert.True(DrawnPicture.IsBlue(Show(context, material, own).Middle));
        Assert.True(DrawnPicture.IsGreen(Show(context, material).Middle));

        ShaderGlobals.SetKeyword("INVERTED", true);
        // The material is still green (0, 1, 0), and one minus that is (1, 0, 1).
        Assert.True(Show(context, material).Middle is { R: 255, G: 0, B: 255 });
        Assert.Empty(context.Errors);
    }

    [Fact]
    public void A_short_array_is_not_filled_up_with_the_values_of_the_draw_before()
    {
        using var context = new OffscreenContext();
        var material = new Material(new Shader("row", "uniform vec4 _Row[3];\n" + FromGlobal.Replace("Pixel = _Mood;", "Pixel = _Row[0] + _Row[2];")));
        // The sum of entries 0 and 2 is (0, 0, 1, 1), an opaque blue.
        material.SetVectorArray("_Row", [new(0, 0, 0, 1), default, new(0, 0, 1, 0)]);
        Assert.True(DrawnPicture.IsBlue(Show(context, material).Middle));
        // OpenGL keeps uniform elements that are not written, so the blue of entry 2 would remain
        // if the shorter array were uploaded without clearing the rest.
        material.SetVectorArray("_Row", [new(0, 0, 0, 1)]);
        Assert.Equal(0, Show(context, material).Middle.B);
    }

    [Fact]
    public void A_broken_shader_reports_file_and_line_and_its_object_is_drawn_in_magenta()
    {
        using var context = new OffscreenContext();
        var broken = new Material(new Shader("Broken.glsl", """
            #include "Vertex.glsl"
            #ifdef VERTEX
            void main() { gl_Position = ViewProjection * vec4(WorldPosition(Position), 1.0); }
            #endif
            #ifdef FRAGMENT
            out vec4 Pixel;
            void main()
            {
                Pixel = nonsense;
            }
            #endif
            """));
        Assert.True(DrawnPicture.IsMagenta(Show(context, broken).Middle));
        // Drawn a second time to prove that the error is reported once and not again in each
        // frame.
        Assert.True(DrawnPicture.IsMagenta(Show(context, broken).Middle));
        // The faulty statement is on the ninth line of the source given here, so the lines of the
        // included file must not be counted.
        Assert.Contains("Broken.glsl:9", Assert.Single(context.Errors));
    }

    /// <summary>
    /// A shader's own limit replaces the global one, and -1 means it has none: 300 with 400 of its
    /// own gives 400. With a limit of 100 neither level fits, and the lowest, 200, is used.
    /// </summary>
    [Theory, InlineData(int.MaxValue, -1, 400), InlineData(300, -1, 200), InlineData(300, 400, 400), InlineData(100, -1, 200)]
    public void The_best_level_of_detail_allowed_is_compiled(int everywhere, int own, int expected)
    {
        using var context = new OffscreenContext();
        ShaderGlobals.MaxLevel = everywhere;
        // Level 400 paints red and level 200 green, so the colour tells which one was compiled.
        var shader =
            new Shader("levels",
                "#pragma levels 400 200\n" + FromGlobal.Replace("Pixel = _Mood;", "Pixel = vec4(LEVEL == 400, LEVEL == 200, 0, 1);"))
            { MaxLevel = own };
        var middle = Show(context, new(shader)).Middle;
        Assert.Equal(expected, DrawnPicture.IsRed(middle) ? 400 : DrawnPicture.IsGreen(middle) ? 200 : 0);
    }

    [Fact]
    public void Every_shader_of_the_engine_compiles()
    {
        using var context = new OffscreenContext();
        // Keywords select variants of a shader, so each of the 25 combinations is drawn once to
        // have it compiled.
        foreach (var name in new[] { "Lit", "Unlit", "SkyDome", "Copy", "Warning" })
            foreach (var keyword in new[] { "none", "TEXTURED", "CUTOUT", "HAZE", "QUALITY_LOW" })
            {
                var material = new Material(name);
                material.SetKeyword(keyword, true);
                Show(context, material);
            }
        Assert.Empty(context.Errors);
    }
}
