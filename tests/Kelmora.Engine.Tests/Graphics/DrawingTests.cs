/*
 * Checks what the renderer puts on screen by drawing squares into an offscreen picture and looking
 * at single pixels or at counts of them. A test opens an OffscreenContext, queues draws through
 * Draw or adds objects to the scene, and calls Render for the picture. A queued draw lasts for one
 * render, so it is repeated before the next. Rows of the picture count upward from the bottom. Two
 * tests look at recorded draw calls or allocated bytes instead, and those that replace
 * GraphicsDevice.Current or Atmosphere.Current set it again at their end.
 */
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Graphics;

public class DrawingTests
{
    private static readonly Color Red = new(1, 0, 0);
    private static readonly Color Green = new(0, 1, 0);
    private static readonly Color Blue = new(0, 0, 1);

    /// <summary>
    /// xUnit creates the class anew for each test case, so this call runs again before each one.
    /// </summary>
    private readonly Mesh _square = Shapes.Square();

    [Fact]
    public void Clockwise_faces_show_and_others_do_not()
    {
        using var context = new OffscreenContext();
        var red = Shapes.Plain(Red);
        Draw.Mesh(_square, 0, red, Matrix.Moved(new(0, 0, 5)));
        Assert.True(DrawnPicture.IsRed(context.Render().Middle));

        // Half a turn about the vertical axis shows the camera the back, which is culled. The
        // count of zero also proves that the first draw is gone.
        Draw.Mesh(_square, 0, red, Matrix.Placed(new(0, 0, 5), Turn.Euler(0, 180, 0), Vector3.One));
        Assert.Equal(0, context.Render().Count(DrawnPicture.IsRed));

        // A scale of -1 on one axis reverses the winding on screen, so the renderer has to swap
        // which side it culls, or the square would vanish.
        Draw.Mesh(_square, 0, red, Matrix.Placed(new(0, 0, 5), Quaternion.Identity, new(-1, 1, 1)));
        Assert.True(DrawnPicture.IsRed(context.Render().Middle), "a mirrored object still shows its front");
        Assert.Empty(context.Errors);
    }

    [Fact]
    public void A_mirrored_object_is_lit_like_any_other()
    {
        using var context = new OffscreenContext();
        context.Scene.Add("sun").Add<Light>().Transform.Rotation = Turn.Euler(20, 20, 0);
        // The normals point along -Z, towards the camera. Scaling x or y by -1 leaves them
        // unchanged, so the light on the square must not change either.
        _square.SetNormals([-Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ]);
        var white = new Material("Lit");
        var colors = new List<Color32>();
        // The determinants are 1, -1, -1 and 1, so both windings occur, and a double mirroring has
        // to count as none.
        foreach (var scale in new Vector3[] { Vector3.One, new(-1, 1, 1), new(1, -1, 1), new(-1, -1, 1) })
        {
            Draw.Mesh(_square, 0, white, Matrix.Placed(new(0, 0, 5), Quaternion.Identity, scale));
            colors.Add(context.Render().Middle);
        }
        Assert.Single(colors.Distinct());
        // Four equally black pictures would pass the comparison above, so one of them must also be
        // bright.
        Assert.True(colors[0].G > 150, $"{colors[0]}");
    }

    [Fact]
    public void Under_many_lamps_it_is_little_brighter_than_under_one()
    {
        using var context = new OffscreenContext();
        _square.SetNormals([-Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ]);
        ShaderGlobals.SetVector("_LampColor", new(0.4f, 0.4f, 0.4f, 1));
        var lamps = new Vector4[16];
        var seen = new List<int>();
        foreach (var count in (int[])[0, 1, 3, 16])
        {
            // Fills only the first entries and leaves the rest zero. The counts rise, so nothing
            // from an earlier round has to be cleared.
            Array.Fill(lamps, new(0, 0, 3, 10), 0, count);
            ShaderGlobals.SetVectorArray("_Lamps", lamps);
            Draw.Mesh(_square, 0, new Material("Lit"), Matrix.Moved(new(0, 0, 5)));
            seen.Add(context.Render().Middle.G);
        }
        // Reset before the assertion, so that a failed comparison does not leave the lamp colour
        // set.
        ShaderGlobals.SetVector("_LampColor", default);
        // The entries of seen belong to 0, 1, 3 and 16 lamps. One lamp must add more than 40
        // levels; if it gives 100, sixteen lamps at the same place must give 101 to 129, so their
        // light may not simply be summed.
        Assert.True(seen[1] > seen[0] + 40 && seen[3] > seen[1] && seen[3] < seen[1] * 1.3f, string.Join(' ', seen));
    }

    [Fact]
    public void A_near_object_hides_a_far_one_in_whichever_order_they_are_drawn()
    {
        using var context = new OffscreenContext();
        var (red, green) = (Shapes.Plain(Red), Shapes.Plain(Green));
        // The two materials trade places, so a result that depended on the material instead of the
        // depth would fail in one of the runs.
        foreach (var (near, far) in new[] { (red, green), (green, red) })
        {
            Draw.Mesh(_square, 0, near, Matrix.Moved(new(0, 0, 5)));
            // Four times the size at distance 8 looks 2.5 times as wide as the near square at
            // distance 5 (4/8 against 1/5), so the far one sticks out around it and can be seen at
            // pixel (20, 32).
            Draw.Mesh(_square, 0, far, Matrix.Placed(new(0, 0, 8), Quaternion.Identity, new(4)));
            var picture = context.Render();
            Assert.Equal(near == red, DrawnPicture.IsRed(picture.Middle));
            Assert.Equal(near == red, DrawnPicture.IsGreen(picture[20, 32]));
        }
        // With nothing queued since the last render, nothing may be left of the squares.
        Assert.Equal(0, context.Render().Count(DrawnPicture.IsRed));
    }

    [Fact]
    public void Transparent_things_blend_from_far_to_near()
    {
        using var context = new OffscreenContext();
        var near = new Material("Unlit") { Color = Red.WithAlpha(0.8f) };
        var far = new Material("Unlit") { Color = Green.WithAlpha(0.8f) };
        // The near square is queued first, so the renderer has to sort by distance to blend
        // correctly.
        Draw.Mesh(_square, 0, near, Matrix.Moved(new(0, 0, 5)));
        Draw.Mesh(_square, 0, far, Matrix.Moved(new(0, 0, 6)));
        var middle = context.Render().Middle;
        // Far to near, red ends at 0.8 * 255 = 204, and green at 0.8 * 0.2 * 255 = 41 because the
        // near square lets a fifth through. In the wrong order the two numbers would be swapped.
        Assert.InRange(middle.R, 195, 210);
        Assert.InRange(middle.G, 35, 50);
    }

    [Fact]
    public void A_camera_draws_and_clears_inside_its_rectangle_only()
    {
        using var context = new OffscreenContext();
        context.Camera.Background = Blue;
        var second = context.Scene.Add("second").Add<Camera>();
        // The higher depth makes this camera draw after the first one, whose blue would otherwise
        // cover its rectangle.
        second.Depth = 1;
        second.Clear = ClearMode.Color;
        second.PixelRect = new(10, 5, 30, 20);
        // At a scale of 1000 the square fills the view. It is on layer 3, which the mask below
        // takes from the first camera, so red can come only from the second.
        Draw.Mesh(_square, 0, Shapes.Plain(Red), Matrix.Placed(new(0, 0, 5), Quaternion.Identity, new(1000)), layer: 3);
        context.Camera.CullingMask = ~(1 << 3);

        var picture = context.Render();
        Assert.Equal(30 * 20, picture.Count(DrawnPicture.IsRed));
        // The rectangle starts at (10, 5) and is 30 by 20 pixels, so its last pixel is (39, 24).
        // Testing both corners catches a shift that the count alone would miss.
        Assert.True(DrawnPicture.IsRed(picture[10, 5]) && DrawnPicture.IsRed(picture[39, 24]));
        // The rest, 6144 - 600 = 5544 pixels, must still be blue, which fails if the second camera
        // clears outside its rectangle.
        Assert.Equal(96 * 64 - 30 * 20, picture.Count(DrawnPicture.IsBlue));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_batch_of_20000_shows_what_the_callback_returns(bool onOldGraphics)
    {
        using var context = new OffscreenContext(isOld: onOldGraphics);
        // Makes sure that the two cases really run on devices with and without compute support,
        // and do not test the same path twice.
        Assert.Equal(!onOldGraphics, GraphicsDevice.Current.SupportsCompute);
        var matrices = new Matrix[20_000];
        // Builds a grid of 200 columns and 100 rows, one unit apart and centred on the view.
        // Indices below 10,000 fill the rows with negative y, the others the rows above, so the
        // red batch is the lower half of the picture.
        for (var i = 0; i < matrices.Length; i++)
            matrices[i] = Matrix.Moved(new(i % 200 - 99.5f, i / 200 - 49.5f, 60));
        var culling = new ChosenOnly();
        using var batches = new InstanceBatches(culling);
        // Only the batch's own callback decides what is seen, because the shader may lift the instances out of their box.
        batches.Add(_square, 0, Shapes.Plain(Red), new(new(0, 0, -60), new(100, 50, 1)), matrices.AsSpan(0, 10_000));
        // This box surrounds its instances at z 60, while the box of the red batch lies at z -60,
        // behind the camera. Both batches must reach the callback all the same.
        batches.Add(_square, 0, Shapes.Plain(Green), new(new(0, 0, 60), new(100, 50, 1)), matrices.AsSpan(10_000));

        // The callback starts with an empty choice, so nothing may show yet.
        Assert.Equal(0, context.Render().Count(pixel => pixel.R + pixel.G > 60));
        // Index 9900 is column 100 of row 49, which stands at (0.5, -0.5), next to the middle of
        // the view. It belongs to the red batch, so no green may appear.
        culling.Chosen = [50 * 200 - 100];
        var few = context.Render();
        Assert.InRange(few.Count(DrawnPicture.IsRed), 1, 16);
        Assert.Equal(0, few.Count(DrawnPicture.IsGreen));
        // Null selects all instances, and the grid then covers the whole picture.
        culling.Chosen = null;
        var all = context.Render();
        Assert.Equal(96 * 64, all.Count(DrawnPicture.IsRed) + all.Count(DrawnPicture.IsGreen));
        Assert.True(DrawnPicture.IsRed(all[48, 10]) && DrawnPicture.IsGreen(all[48, 54]));
        Assert.Empty(context.Errors);
    }

    [Fact]
    public void Each_instance_reads_its_own_entry_of_the_properties()
    {
        using var context = new OffscreenContext();
        // The entry is picked by gl_InstanceID, which starts at 0 in a draw, and passed on flat so
        // that it is not interpolated between corners.
        var material = new Material(new Shader("data.glsl", """
            #include "Vertex.glsl"
            uniform vec4 _InstanceData[32];
            #ifdef VERTEX
            flat out vec4 vData;
            void main() { vData = _InstanceData[gl_InstanceID]; gl_Position = ViewProjection * vec4(WorldPosition(Position), 1.0); }
            #endif
            #ifdef FRAGMENT
            flat in vec4 vData;
            out vec4 Pixel;
            void main() { Pixel = vData; }
            #endif
            """));
        var data = new Vector4[32];
        var set = new PropertySet();
        // Both runs overwrite the same array and the same set before anything is rendered. The
        // first draw must have kept its own values, or the lower row would show the colours of the
        // upper one.
        for (var run = 0; run < 2; run++)
        {
            data[0] = run == 0 ? Red : Green;
            data[1] = run == 0 ? Blue : Red;
            set.SetVectorArray("_InstanceData", data);
            Draw.Instanced(_square, 0, material, [Matrix.Moved(new(-1, run * 2 - 1, 5)), Matrix.Moved(new(1, run * 2 - 1, 5))], set);
        }
        var picture = context.Render();
        // Run 0 stands at y -1 and gives red and blue from left to right; run 1 stands at y 1 and
        // gives green and red.
        Assert.True(DrawnPicture.IsRed(picture[40, 26]) && DrawnPicture.IsBlue(picture[56, 26]));
        Assert.True(DrawnPicture.IsGreen(picture[40, 38]) && DrawnPicture.IsRed(picture[56, 38]));
    }

    [Fact]
    public void A_shadow_falls_on_the_side_away_from_the_sun()
    {
        using var context = new OffscreenContext(192, 128);
        var sun = context.Scene.Add("sun").Add<Light>();
        sun.Transform.Rotation = Turn.Euler(45, 90, 0);
        context.Camera.Transform.Position = new(0, 20, 0);
        context.Camera.Transform.Rotation = Turn.Euler(90, 0, 0);
        var white = new Material("Lit");
        // Lays the square down with its front up, towards the camera that looks down from y 20.
        var flat = Turn.Euler(90, 0, 0);

        // The sun stands to the left, so the shadow of a roof 4 units up falls 4 units to its right.
        Draw.Mesh(_square, 0, white, Matrix.Placed(default, flat, new(30)));
        Draw.Mesh(_square, 0, white, Matrix.Placed(new(-4, 4, 0), flat, new(1.5f)));
        var picture = context.Render();
        // A piece of open ground to the right of the shadow serves as the measure, so the checks
        // below compare brightness and do not depend on exact light levels.
        var lit = picture[150, 64].G;
        Assert.True(lit > 120, $"{lit}");
        Assert.True(picture.Middle.G < lit * 0.7f, $"{picture.Middle.G} beside {lit}");
        // Bounds the size of the shadow in pixels: a speck fails, and so does ground that darkens
        // as a whole.
        Assert.InRange(picture.Count(pixel => pixel.G < lit * 0.7f), 150, 450);

        // The roof itself may be out of sight; here it is behind the camera.
        Draw.Mesh(_square, 0, white, Matrix.Placed(default, flat, new(30)));
        // The sun's rays fall at 45 degrees, so from 30 units up the shadow moves 30 units to the
        // right and lands in the middle again. Objects culled for the camera must therefore still
        // cast shadows.
        Draw.Mesh(_square, 0, white, Matrix.Placed(new(-30, 30, 0), flat, new(1.5f)));
        Expect.Less(context.Render().Middle.G, lit * 0.7f);
        Assert.Empty(context.Errors);
    }

    [Fact]
    public void An_object_at_an_invalid_place_does_not_affect_the_others()
    {
        using var context = new OffscreenContext(192, 128);
        context.Scene.Add("sun").Add<Light>().Transform.Rotation = Turn.Euler(45, 30, 0);
        context.Camera.Transform.Position = new(0, 10, -10);
        context.Camera.Transform.Rotation = Turn.Euler(45, 0, 0);
        var white = new Material("Lit");
        var pictures = new List<DrawnPicture>();
        // At -1000 the third square is merely out of view, and that picture is the reference. NaN
        // compares false with everything, so it can slip through culling tests and spoil bounds
        // shared with the other squares.
        foreach (var place in new[] { -1000, float.NaN })
        {
            Draw.Mesh(_square, 0, white, Matrix.Placed(default, Turn.Euler(90, 0, 0), new(30)));
            Draw.Mesh(_square, 0, white, Matrix.Moved(new(0, 1, 0)));
            Draw.Mesh(_square, 0, white, Matrix.Moved(new(place)));
            pictures.Add(context.Render());
        }
        Assert.Equal(pictures[0].Pixels, pictures[1].Pixels);
    }

    [Theory]
    [InlineData(4, 1)]
    [InlineData(1, 0.7f)]
    public void The_picture_follows_the_size_of_the_screen(int samples, float worldScale)
    {
        using var context = new OffscreenContext();
        (GraphicsQuality.Samples, GraphicsQuality.WorldScale) = (samples, worldScale);
        // The sizes change shape as well as area within one context, so render targets must be
        // replaced when the screen changes. At a world scale of 0.7, the 1 by 1 screen comes to
        // less than a pixel and must still give a full picture.
        foreach (var (width, height) in new[] { (96, 64), (40, 60), (1, 1), (90, 30) })
        {
            InputState.Device.Resize(width, height);
            Draw.Mesh(_square, 0, Shapes.Plain(Red), Matrix.Placed(new(0, 0, 5), Quaternion.Identity, new(100)));
            Assert.Equal(width * height, context.Render().Count(DrawnPicture.IsRed));
        }
        Assert.Empty(context.Errors);
    }

    [Fact]
    public void Equal_objects_are_drawn_in_one_call_and_others_apart()
    {
        using var context = new OffscreenContext();
        var card = GraphicsDevice.Current;
        var notes = new HeadlessDevice { Records = true };
        // From here on, draws are recorded instead of sent to the card. The real device is kept in
        // card.
        GraphicsDevice.Current = notes;
        using var scene = new SceneRenderer();
        context.Camera.Clear = ClearMode.Sky;
        scene.Render();
        Assert.True(notes.Draws.Count > 0, "an empty world has a sky");

        var red = Shapes.Plain(Red);
        var own = new PropertySet();
        own.SetColor("_Color", Blue);
        // Of 12 objects, number 5 is inactive and number 6 stands behind the camera, which leaves
        // 10. Number 4 has properties of its own and needs its own call, so the other 9 share one.
        for (var i = 0; i < 12; i++)
        {
            var renderer = context.Scene.Add("thing").Add<MeshRenderer>();
            renderer.Mesh = _square;
            renderer.Material = red;
            renderer.Transform.Position = new(0, 0, 5 + i);
            if (i == 4)
                renderer.SetProperties(own);
            if (i == 5)
                renderer.SceneObject.Active = false;
            if (i == 6)
                renderer.Transform.Position = new(0, 0, -5);
        }
        scene.Render();
        // Filters out the sky and sorts the sizes, because the order of the calls does not matter
        // here.
        var draws = notes.Draws.Where(draw => draw.Mesh == _square).Select(draw => draw.Matrices.Length).Order();
        Assert.Equal([1, 9], draws);
        // Set back before the using declarations dispose the renderer and the context, so that
        // they are torn down with the real device current.
        GraphicsDevice.Current = card;
    }

    [Fact]
    public void A_still_scene_is_drawn_without_allocating()
    {
        using var context = new OffscreenContext();
        context.Scene.Add("sun").Add<Light>();
        var lit = new Material("Lit");
        for (var i = 0; i < 50; i++)
        {
            var renderer = context.Scene.Add("thing").Add<MeshRenderer>();
            renderer.Mesh = _square;
            renderer.Material = lit;
            renderer.Transform.Position = new(i - 25, 0, 20);
        }
        using var scene = new SceneRenderer();
        // The first renders may allocate while buffers grow and caches fill; only the steady state
        // after them is measured.
        for (var i = 0; i < 5; i++)
            scene.Render();
        // Counts the bytes allocated by this thread only, so work on other threads does not
        // disturb the result.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 10; i++)
            scene.Render();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// Culling by a fixed list instead of by the planes, so a test decides exactly which instances
    /// are seen.
    /// </summary>
    private sealed class ChosenOnly : IInstanceCulling
    {
        /// <summary>
        /// Holds indices into the first batch. Null shows all instances of all batches, and an
        /// empty array shows none.
        /// </summary>
        public int[]? Chosen = [];

        /// <summary>
        /// Writes the indices of the visible instances to the front of the batch's room and then
        /// reports how many there are. With Chosen = [9900], batch 0 gets room[0] = 9900 and count
        /// 1, and batch 1 gets count 0.
        /// </summary>
        public void Cull(ReadOnlySpan<Plane> planes, VisibleInstances visible)
        {
            for (var batch = 0; batch < visible.BatchCount; batch++)
            {
                var room = visible[batch];
                var count = 0;
                // At most one index is written per step, so count never passes i and the writes
                // stay inside the room.
                for (var i = 0; i < room.Length; i++)
                    if (Chosen is null || batch == 0 && Array.IndexOf(Chosen, i) >= 0)
                        room[count++] = i;
                visible.SetCount(batch, count);
            }
        }
    }

    [Fact]
    public void A_camera_with_light_of_its_own_is_not_affected_by_the_night()
    {
        using var context = new OffscreenContext();
        context.Camera.Transform.Position = new(0, 0, -3);
        var world = context.Scene.Add("sun").Add<Light>();
        Atmosphere.Current.Sun = world;
        var studio = context.Scene.Add("studio").Add<Light>();
        studio.Color = new(0, 1, 0);
        var black = new Color(0, 0, 0);
        // Black ambient colours leave the studio lamp as the only light meant to reach the square,
        // so any red would have to come from the world's sun.
        context.Camera.Atmosphere = new() { Sun = studio, AmbientSky = black, AmbientEquator = black, AmbientGround = black, HazeDistance = 0 };
        var white = new Material("Lit");
        white.SetFloat("_Surface", -1);
        white.SetFloat("_LosMode", 0);

        var seen = new List<Color32>();
        // The world's sun is red in the first round and black in the second. The two pictures must
        // match exactly, so even a trace of it would show.
        foreach (var noon in new[] { true, false })
        {
            world.Color = noon ? new(1, 0, 0) : black;
            Draw.Mesh(_square, 0, white, Matrix.Identity);
            seen.Add(context.Render().Middle);
        }
        Assert.True(DrawnPicture.IsGreen(seen[0]), $"{seen[0]}");
        Assert.Equal(seen[0], seen[1]);

        // Without light of its own, the camera sees the world lit by the sun, and not by the lamp of the studio.
        context.Camera.Atmosphere = null;
        world.Color = new(1, 0, 0);
        Draw.Mesh(_square, 0, white, Matrix.Identity);
        var red = context.Render().Middle;
        Assert.True(red.R > red.G, $"{red}");
        // Atmosphere.Current is static and still refers to the sun of this scene, so it is
        // replaced for later tests.
        Atmosphere.Current = new();
    }
}
