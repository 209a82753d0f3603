/*
 * Checks that PropertySet keeps values of different kinds and lengths apart, and that DrawQueue
 * takes a snapshot of the properties and matrices it is given. Neither test needs a graphics
 * context.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Graphics;

public class PropertySetTests
{
    [Fact]
    public void Values_of_all_kinds_are_kept_side_by_side_and_may_change_their_length()
    {
        var set = new PropertySet();
        set.SetFloat("a", 1);
        set.SetVectorArray("b", [Vector4.One, new(2)]);
        set.SetMatrix("c", Matrix.Moved(new(1, 2, 3)));
        // Grows "a" from one number to three vectors, or 12 floats, after others were stored
        // behind it. Those must neither be overwritten nor lost.
        set.SetVectorArray("a", [new(5), new(6), new(7)]);
        set.SetTexture("d", Texture.White);

        // Reading an array as a single vector gives its first element.
        Assert.Equal(new Vector4(5), set.GetVector("a"));
        Assert.Equal(12, set.GetFloats("a").Length);
        Assert.Equal(8, set.GetFloats("b").Length);
        Assert.Equal(new(1, 2, 3), set.GetMatrix("c").Translation);
        Assert.Same(Texture.White, set.GetTexture("d"));
        Assert.Equal(0, set.GetFloat("never set"));
    }

    [Fact]
    public void A_draw_keeps_the_values_and_matrices_of_the_moment_of_the_call()
    {
        var queue = new DrawQueue();
        var set = new PropertySet();
        var matrices = new Matrix[3];
        var mesh = new Mesh();
        var material = new Material(new Shader("test", ""));
        // The same set and array are overwritten for the second draw. If the queue held only
        // references, the first draw would report 2 as well.
        for (var run = 1; run <= 2; run++)
        {
            set.SetFloat("age", run);
            Array.Fill(matrices, Matrix.Moved(new(run, 0, 0)));
            queue.Add(mesh, 0, material, matrices, set, 0, Shadows.None);
        }

        for (var run = 1; run <= 2; run++)
        {
            ref readonly var draw = ref queue.Draws[run - 1];
            Assert.Equal(run, draw.Properties!.GetFloat("age"));
            Assert.Equal(run, queue.MatricesOf(draw)[2].Translation.X);
        }
    }
}
