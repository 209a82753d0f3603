/*
 * Runs compute and drawing work in an offscreen context and checks the results by reading buffers
 * and counting pixels. The first test has a compute shader fill a buffer, copies the count into
 * the draw arguments and draws from both. The second feeds a global buffer to a uniform block, on
 * newer and older graphics. Both end by checking that the context reported no errors.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Graphics;

public class ComputeTests
{
    /// <summary>
    /// Each of the 8 invocations claims a slot with atomicAdd and writes only if it exists. The
    /// counter therefore goes up to 8 although the buffer holds 3.
    /// </summary>
    private static Shader Scatter => new("Scatter.glsl", """
        #ifdef KERNEL_Fill
        layout(local_size_x = 8) in;
        layout(std430) buffer Items { vec4 Places[]; };
        layout(std430) buffer ItemsCount { uint Next; };
        uniform vec4 _Step;
        void main()
        {
            uint at = atomicAdd(Next, 1u);
            if (at < uint(Places.length()))
                Places[at] = vec4(float(gl_GlobalInvocationID.x) * _Step.x - 1.0, 0.0, 5.0, 1.0);
        }
        #endif
        """);

    [Fact]
    public void A_shader_appends_instances_that_are_drawn_without_passing_the_processor()
    {
        using var context = new OffscreenContext();
        var square = Shapes.Square();
        var items = new GraphicsBuffer(3, 16, BufferKind.Append);
        var arguments = new GraphicsBuffer(5, 4, BufferKind.Arguments);
        // The first number is the index count, and the second, the instance count, stays 0 until
        // CopyCount fills it.
        arguments.SetData<int>([square.IndexCount(0), 0, 0, 0, 0]);

        var scatter = new ComputeShader(Scatter);
        scatter.Properties.SetVector("_Step", new(0.25f));
        scatter.Properties.SetBuffer("Items", items);
        for (var round = 0; round < 2; round++)
        {
            // Without this the second round would begin with a full buffer and write nothing.
            items.SetCount(0);
            scatter.Dispatch("Fill", 1);
        }
        // The offset is in bytes, so 4 is the second number. The expected value is 3, so the count
        // must be cut to the buffer's capacity on the way.
        items.CopyCount(arguments, 4);
        var read = arguments.Read(0, 20);
        // The data can be read only once the request has finished.
        read.Wait();
        Assert.Equal([6, 3, 0, 0, 0], read.Data<int>().ToArray());

        var placed = new Material(new Shader("placed", """
            #include "Vertex.glsl"
            #ifdef VERTEX
            layout(std430) readonly buffer InstanceBuffer { vec4 Places[]; };
            void main() { gl_Position = ViewProjection * vec4(Position * 0.1 + Places[gl_InstanceID].xyz, 1.0); }
            #endif
            #ifdef FRAGMENT
            out vec4 Pixel;
            void main() { Pixel = vec4(0, 1, 0, 1); }
            #endif
            """));
        placed.SetBuffer("InstanceBuffer", items);
        Draw.Indirect(square, 0, placed, new(new(0, 0, 5), Vector3.One), arguments);
        // A range is enough, since which three of the eight places are filled depends on the order
        // of the invocations.
        Assert.InRange(context.Render().Count(DrawnPicture.IsGreen), 3, 40);
        Assert.Empty(context.Errors);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_small_global_buffer_feeds_a_block_of_the_same_name(bool onOldGraphics)
    {
        using var context = new OffscreenContext(isOld: onOldGraphics);
        var colours = new GraphicsBuffer(3, 4);
        // Three colours of 4 bytes fill the 12 bytes of the block's uvec3. The third, green,
        // arrives in Colours.z, which the shader unpacks.
        colours.SetData<Color32>([new(255, 0, 0), new(0, 0, 255), new(0, 255, 0)]);
        ShaderGlobals.SetBuffer("Team", colours);
        var material = new Material(new Shader("team", """
            #include "Vertex.glsl"
            layout(std140) uniform Team { uvec3 Colours; };
            #ifdef VERTEX
            void main() { gl_Position = ViewProjection * vec4(WorldPosition(Position), 1.0); }
            #endif
            #ifdef FRAGMENT
            out vec4 Pixel;
            void main() { Pixel = unpackUnorm4x8(Colours.z); }
            #endif
            """));
        Draw.Mesh(Shapes.Square(), 0, material, Matrix.Moved(new(0, 0, 3)));
        Assert.True(DrawnPicture.IsGreen(context.Render().Middle));
        Assert.Empty(context.Errors);
    }
}
