/*
 * Checks the camera's conversions between world, screen and rays, its frustum planes, and its
 * projection when the view is narrow or the matrix is replaced. Make places each camera off the
 * origin, turned and scaled, so that a mistake in any part of the transform shows. Expected values
 * are built from the camera's own direction vectors.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Graphics;

/// <summary>The cameras are switched off, and belong to no scene.</summary>
public class CameraTests
{
    private static Camera Make(bool orthographic = false)
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Transform.Position = new(10, 20, -30);
        camera.Transform.Rotation = Turn.Euler(35, 60, 0);
        // The scale must have no effect: a point 12 ahead is still expected at depth 12.
        camera.Transform.LocalScale = new(3);
        camera.IsOrthographic = orthographic;
        // The middle of this rectangle is (100 + 400, 50 + 200) = (500, 250), against which the
        // first test compares.
        camera.PixelRect = new(100, 50, 800, 400);
        return camera;
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Points_and_rays_can_be_converted_there_and_back(bool orthographic)
    {
        var camera = Make(orthographic);
        var world = camera.Transform.Position + camera.Transform.Forward * 12 + camera.Transform.Up + camera.Transform.Right * 2;

        var screen = camera.WorldToScreen(world);
        Assert.Equal(12, screen.Z, 3);
        Assert.True(screen.X > 500 && screen.Y > 250, "right and up on the screen are right and up in the world");
        Expect.Less(Vector3.Distance(world, camera.ScreenToWorld(screen)), 1e-3f);

        var ray = camera.ScreenRay(new(screen.X, screen.Y));
        // The dot product gives how far along the ray the nearest point to world lies, so the
        // distance is zero only if the ray passes through it.
        Expect.Less(Vector3.Distance(world, ray.At(Vector3.Dot(world - ray.Origin, ray.Direction))), 1e-3f);
        Expect.More(Vector3.Dot(ray.Direction, camera.Transform.Forward), 0.8f);
    }

    [Fact]
    public void Planes_come_left_right_bottom_top_near_far_and_point_inward()
    {
        var camera = Make();
        Span<Plane> planes = stackalloc Plane[Frustum.PlaneCount];
        camera.GetPlanes(planes);
        var (right, up, forward) = (camera.Transform.Right, camera.Transform.Up, camera.Transform.Forward);
        // This order is the contract for anyone who picks a plane by its index, as the check of
        // planes[4] does.
        Vector3[] inward = [right, -right, up, -up, forward, -forward];
        for (var i = 0; i < planes.Length; i++)
        {
            Expect.More(Vector3.Dot(planes[i].Normal, inward[i]), 0.5f);
            // A point 10 straight ahead is inside the view, so it must be in front of all planes.
            Expect.More(Plane.DotCoordinate(planes[i], camera.Transform.Position + forward * 10), 0);
            Assert.Equal(1, planes[i].Normal.Length(), 4);
        }
        // The near plane lies Near ahead of the camera, which leaves 10 - Near.
        Assert.Equal(10 - camera.Near, Plane.DotCoordinate(planes[4], camera.Transform.Position + forward * 10), 2);
    }

    [Theory]
    [InlineData(800, 2)]
    [InlineData(200, 1.6f)]
    public void A_camera_keeps_its_width_where_the_view_is_narrower_than_it_names(float width, float seen)
    {
        var camera = Make();
        camera.LeastAspect = 1.6f;
        camera.PixelRect = new(0, 0, width, 400);
        // The right edge of the view, as a share of half the height that the field of view names.
        var edge = MathF.Tan(camera.FieldOfView / 2 * Scalar.ToRadians) * seen;
        var place = camera.Transform.Position + (camera.Transform.Forward + camera.Transform.Right * edge) * 10;
        Assert.Equal(1, camera.WorldToViewport(place).X, 3);
        // The ratio of the two scales must stay the view's real aspect, 0.5 for the narrow one, or
        // the picture would be stretched. The width is thus kept by showing more height.
        Assert.Equal(width / 400, camera.Projection[1, 1] / camera.Projection[0, 0], 3);
    }

    [Fact]
    public void An_overridden_projection_shifts_rays_until_it_is_reset()
    {
        var camera = Make();
        var straight = camera.ViewportRay(new(0.5f));
        // The picture moves down by half the view, so the middle shows what lay half a view higher.
        camera.Projection = camera.Projection.With(1, 2, 1);
        Expect.More(Vector3.Dot(camera.ViewportRay(new(0.5f, 0.5f)).Direction, camera.Transform.Up), 0.4f);
        camera.ResetProjection();
        // Exact equality holds only if the reset leaves no trace of the override.
        Assert.Equal(straight, camera.ViewportRay(new(0.5f)));
    }
}
