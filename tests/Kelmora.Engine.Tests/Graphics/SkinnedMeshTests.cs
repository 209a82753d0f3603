/*
 * Skinning is checked in pixels and in bounds. MakePair builds one mesh of two squares, each tied
 * to a bone, and both tests then move one bone and look at what the renderer makes of it. The
 * first compares rendered pictures, the second reads the bounds without rendering.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Graphics;

public sealed class SkinnedMeshTests
{
    // Makes two squares side by side, each on a bone of its own.
    private static (SkinnedMeshRenderer Renderer, Transform Left, Transform Right) MakePair(Scene scene)
    {
        var figure = scene.Add("figure");
        figure.Transform.Position = new(0, 0, 5);
        var mesh = new Mesh("pair");
        // Vertices 0 to 3 form the left square around x = -0.6, and 4 to 7 the right one around
        // 0.6.
        mesh.SetPositions([new(-1, -0.4f, 0), new(-1, 0.4f, 0), new(-0.2f, 0.4f, 0), new(-0.2f, -0.4f, 0), new(0.2f, -0.4f, 0), new(0.2f, 0.4f, 0),
            new(1, 0.4f, 0), new(1, -0.4f, 0)]);
        mesh.SetIndices(0, [0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7]);
        mesh.SetBoneWeights([new(0), new(0), new(0), new(0), new(1), new(1), new(1), new(1)]);
        // A bind pose takes vertices into the space of their bone. The corner at x = -1 becomes
        // -0.4, and the bone at -0.6 brings it back to -1.
        mesh.BindPoses = [Matrix.Moved(new(0.6f, 0, 0)), Matrix.Moved(new(-0.6f, 0, 0))];
        var (left, right) = (new SceneObject("Left", figure).Transform, new SceneObject("Right", figure).Transform);
        (left.LocalPosition, right.LocalPosition) = (new(-0.6f, 0, 0), new(0.6f, 0, 0));
        var renderer = new SceneObject("body", figure).Add<SkinnedMeshRenderer>();
        (renderer.Mesh, renderer.Bones) = (mesh, [left, right]);
        renderer.Material = new Material("Lit");
        renderer.Material.SetFloat("_Glow", 1);
        return (renderer, left, right);
    }

    [Fact]
    public void Vertices_go_with_their_bones()
    {
        using var context = new OffscreenContext();
        context.Camera.FieldOfView = 60;
        var (renderer, left, _) = MakePair(context.Scene);
        var flash = new PropertySet();
        flash.SetColor("_Color", new Color(1, 0, 0));
        renderer.SetProperties(flash);
        Assert.True(DrawnPicture.IsRed(context.Render()[38, 32]));

        left.LocalPosition = new(-0.6f, 1.5f, 0);
        var moved = context.Render();
        // The left square has left its old place and shows higher up, while the right one stays.
        Assert.Equal((false, true, true), (DrawnPicture.IsRed(moved[38, 32]), DrawnPicture.IsRed(moved[38, 48]), DrawnPicture.IsRed(moved[58, 32])));
        Assert.Empty(context.Errors);
    }

    [Fact]
    public void Bounds_follow_the_pose()
    {
        using var world = new TestWorld();
        var (renderer, _, right) = MakePair(world.Scene);
        right.LocalPosition = new(0.6f, 7, 0);
        Assert.Equal(-0.4f, renderer.Bounds.Min.Y, 0.001f);
        // The raised bone gives 7 + 0.4, and the left square still sets the minimum.
        Assert.Equal(7.4f, renderer.Bounds.Max.Y, 0.001f);
    }
}
